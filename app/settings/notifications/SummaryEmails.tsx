/*
 * Draws the card of recurring emails. The two summaries are preferences: their values come in as
 * props, and a switch goes to preferences.change. Tips and digest are settings of their own, whose
 * states come from useNotifications; subscription turns such a state and its request into the
 * props of a row. Superadmins get a further row for test emails.
 */
import type { NotificationPreferences } from '#core/records/settings.ts';
import { setFeatureReleaseEmails, setMarketingEmails, type Subscription } from '#core/services/onboarding.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { SettingState } from '#ui/hooks/useSetting.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useNotifications } from './NotificationsProvider.tsx';
import { SummaryEmailRow } from './SummaryEmailRow.tsx';
import { TestDripRow } from './TestDripRow.tsx';

/** Mails about more than one event. The last two are saved as soon as they are switched. */
export function SummaryEmails({ dailySummary, weeklySummary }: NotificationPreferences) {
  const { preferences, tips, digest } = useNotifications();
  // Without a session the comparison gives false, so the test row stays away until the role is
  // known.
  const isOperator = useSelect('userData', (session) => session?.is_superadmin === true);
  return (
    <SettingsCard title="Summary Emails">
      <SummaryEmailRow
        label="Daily summary"
        description="Receive a daily digest of activity"
        isOn={dailySummary}
        onChange={(isOn) => preferences.change({ dailySummary: isOn })}
      />
      <SummaryEmailRow
        label="Weekly summary"
        description="Receive a weekly digest of activity"
        isOn={weeklySummary}
        onChange={(isOn) => preferences.change({ weeklySummary: isOn })}
      />
      <SummaryEmailRow
        label="Onboarding tips"
        description="Short helpful emails during your first two weeks. Transactional notifications (mentions, invoices, password resets) are separate and keep working when this is off."
        {...subscription(tips, setMarketingEmails)}
      />
      <SummaryEmailRow
        label="Monthly product update digest"
        description={`A once-a-month "what shipped in Tallowmere" email. Distinct from onboarding tips and operational notifications — opt out of any combination.`}
        {...subscription(digest, setFeatureReleaseEmails)}
      />
      {isOperator && <TestDripRow />}
    </SettingsCard>
  );
}

/**
 * Serves both requests, which is why send is typed after one of them.
 */
function subscription({ data, save }: SettingState<Subscription>, send: typeof setMarketingEmails) {
  // Missing data stays undefined, which the row draws as a skeleton. Data without the field counts
  // as on: {} gives true, { enabled: false } gives false.
  return {
    isOn: data && (data.enabled ?? true),
    async onChange(enabled: boolean) {
      const answer = await save({ enabled }, () => send(enabled));
      if (!answer.success) toastFailure(answer, "Couldn't save that preference. Try again.");
    },
  };
}
