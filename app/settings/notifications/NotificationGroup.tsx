/*
 * Draws a card with a header of channels and a row for each preference of the given category. The
 * values come in as props; edits, project overrides and the unfolded events are shared through
 * useNotifications. A switch in a row passes its own key to preferences.change, while a reset asks
 * first, then clears the overrides on the server and loads their summary again.
 */
import { counted } from '#core/lib/counted.ts';
import { NOTIFICATION_PREFERENCES, type NotificationPreference } from '#core/lib/notifications.ts';
import type { NotificationPreferences } from '#core/records/settings.ts';
import { resetNotificationOverrides } from '#core/services/preferences.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { CHANNELS } from './channels.ts';
import { NotificationPreferenceRow } from './NotificationPreferenceRow.tsx';
import { useNotifications } from './NotificationsProvider.tsx';

interface NotificationGroupProps {
  readonly category: NotificationPreference['category'];
  readonly title: string;
  readonly values: NotificationPreferences;
}

/** Events of one kind, with a column for each way of being told. */
export function NotificationGroup({ category, title, values }: NotificationGroupProps) {
  const { preferences, overrides, unfolded, toggleProjects } = useNotifications();

  function askToReset({ key, label }: NotificationPreference, count: number): void {
    confirmDelete({
      title: 'Reset Project Overrides',
      message: `This will reset "${label}" on ${counted(count, 'project')} to use your global defaults. Continue?`,
      confirmLabel: 'Reset',
      async onConfirm() {
        const answer = await resetNotificationOverrides(key);
        // After a failure the summary isn't loaded again, and the rows go on showing the overrides
        // they had.
        if (!answer.success) return toastFailure(answer, 'Failed to reset overrides');
        toastSuccess(`Reset overrides for "${label}"`);
        // The rows take their counts and project names from this summary, so without loading it
        // again they would still show the overrides just reset. It isn't awaited: the confirmation
        // is done without it.
        void overrides.reload();
      },
    });
  }

  // The header can be hidden from screen readers because each switch below names both its event
  // and its channel in its own label.
  return (
    <SettingsCard title={title}>
      <div className="@container">
        <div aria-hidden="true" className="mb-1.5 flex justify-end text-11 text-ink-3">
          {CHANNELS.map(({ channel, name, hint, Icon }) => (
            <HoverTooltip
              key={channel}
              text={hint}
              className="flex w-12 items-center justify-center gap-1 whitespace-nowrap md:w-13"
            >
              <Icon className="tlm-i tlm-i-12" />
              {name}
            </HoverTooltip>
          ))}
        </div>
        <ul>
          {NOTIFICATION_PREFERENCES.filter((preference) => preference.category === category).map((preference) => {
            const { key } = preference;
            // Undefined until the summary is there, and for an event it doesn't list. The row then
            // shows no notice of overrides, and onReset does nothing.
            const override = overrides.data?.[key];
            return (
              <NotificationPreferenceRow
                key={key}
                preference={preference}
                value={values[key]}
                onChange={(value) => preferences.change({ [key]: value })}
                override={override}
                isUnfolded={unfolded.includes(key)}
                onUnfold={() => toggleProjects(key)}
                onReset={() => override && askToReset(preference, override.count)}
              />
            );
          })}
        </ul>
      </div>
    </SettingsCard>
  );
}
