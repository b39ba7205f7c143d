import { Bell } from 'lucide-react';
import { asSentence } from '#core/lib/asSentence.ts';
import { NOTIFICATION_CATEGORIES } from '#core/lib/notifications.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { PageSpinner } from '#ui/loading/PageSpinner.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { BotInterruptSection } from './notifications/BotInterruptSection.tsx';
import { ChatContentSwitch } from './notifications/ChatContentSwitch.tsx';
import { ChatEmailDelaySection } from './notifications/ChatEmailDelaySection.tsx';
import { ChatTranslationLanguageSection } from './notifications/ChatTranslationLanguageSection.tsx';
import { NotificationGroup } from './notifications/NotificationGroup.tsx';
import { useNotifications } from './notifications/NotificationsProvider.tsx';
import { SaveBar } from './notifications/SaveBar.tsx';
import { SummaryEmails } from './notifications/SummaryEmails.tsx';
import { useChatPreferences } from './notifications/useChatPreferences.ts';

/** What the person is told of, and how. */
export default function NotificationSettings() {
  const { preferences, overrides, tips, digest } = useNotifications();
  const { mayDecideForAll, company, delays, bots, languages } = useChatPreferences();
  const failed = [company, delays, bots, languages, preferences, overrides, tips, digest].filter(
    ({ failure }) => failure,
  );

  return (
    <>
      {failed[0] && (
        <FailureNotice onRetry={() => Promise.all(failed.map(({ reload }) => reload()))}>
          Some of your settings couldn&apos;t be loaded, so this may not be all that you have chosen.{' '}
          {asSentence(failed[0].failure!)}
        </FailureNotice>
      )}
      <SettingsCard
        Icon={Bell}
        title="Email & Push Notifications"
        text="Control which notifications you receive via email and push notifications. Project-level overrides can be set in each project's settings."
      >
        {mayDecideForAll && (
          <div className="-mt-2">
            <ChatContentSwitch isLoading={company.isLoading} />
          </div>
        )}
        {(delays.data || delays.isLoading) && <ChatEmailDelaySection delays={delays.data} save={delays.save} />}
        {(bots.data || bots.isLoading) && <BotInterruptSection counting={bots.data} save={bots.save} />}
        <ChatTranslationLanguageSection languages={languages} />
      </SettingsCard>
      {preferences.isLoading && <PageSpinner />}
      {preferences.data && (
        <>
          {preferences.draft?.isBack && <DraftNotice draft={preferences.draft} isBusy={preferences.isSaving} />}
          {/* Whoever goes on by Tab sees where they are: above the bar. */}
          <div className="contents [&_:is(button,input)]:scroll-mb-[calc(var(--app-bottom-offset,0px)+72px)]">
            {NOTIFICATION_CATEGORIES.map(({ key, label }) => (
              <NotificationGroup key={key} category={key} title={label} values={preferences.data!} />
            ))}
            <SummaryEmails {...preferences.data} />
          </div>
          <SaveBar isSaving={preferences.isSaving} onSave={() => void preferences.save()} />
        </>
      )}
    </>
  );
}
