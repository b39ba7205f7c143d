/*
 * Stores which notices the asking person wants from one project, as rows in notificationOverrides.
 * The choice comes in two shapes: an overrides object with push and email for a key, or plain
 * switches. Either way the person's rows for this project are rebuilt and replace the former ones,
 * while rows of other people and projects pass through.
 */
import { NOTIFICATION_PREFERENCES, PROJECT_NOTIFICATION_SETTINGS } from '#core/lib/notifications.ts';
import type { NotificationChannels } from '#core/records/settings.ts';
import type { Call } from '../../call.ts';
import { notificationsOf } from '../chat/notifications.ts';
import type { NotificationOverrideRow } from '../settings/settingsRecords.ts';
import type { ProjectRow } from './projectRecords.ts';

type Sent = Readonly<Record<string, unknown>>;

/** What the person who asks wants to be told of in one project, where that differs from everywhere else. */
export function saveOwnNotices({ id: project_id }: ProjectRow, { records, me, sent }: Call): void {
  const { notifications } = sent;
  if (!(notifications instanceof Object)) return;
  const { overrides, ...switches } = notifications as Sent;
  const isOwn = (row: NotificationOverrideRow) => row.company_user_id === me.id && row.project_id === project_id;
  const former = records.notificationOverrides.filter(isOwn);
  const general = notificationsOf(me, records);
  const rows = NOTIFICATION_PREFERENCES.filter((row) => row.projectOverridable).map(({ key }) => {
    // Overrides replace everything: a key that they leave out gets no channel, so its former row
    // goes. The switches below fall back on the former row instead.
    if (overrides instanceof Object) return { key, ...channelsOf((overrides as Sent)[key]) };
    const name = PROJECT_NOTIFICATION_SETTINGS.find((row) => row.globalKey === key)?.key;
    const before = former.find((row) => row.key === key);
    return { key, ...bySwitch(name && switches[name], general[key], before) };
  });
  // False is a choice too, so a channel is tested against undefined and not for truth. A row with
  // neither channel set is not stored.
  records.notificationOverrides = [
    ...records.notificationOverrides.filter((row) => !isOwn(row)),
    ...rows
      .filter(({ push, email }) => push !== undefined || email !== undefined)
      .map((row) => ({ company_user_id: me.id, project_id, ...row })),
  ];
}

function channelsOf(sent: unknown): Partial<NotificationChannels> {
  const { push, email } = (sent ?? {}) as Partial<Record<keyof NotificationChannels, unknown>>;
  return { ...(typeof push === 'boolean' && { push }), ...(typeof email === 'boolean' && { email }) };
}

/** A plain switch is about the screen alone. */
function bySwitch(sent: unknown, general: NotificationChannels, former: Partial<NotificationChannels> = {}) {
  const { push, email } = former;
  // With general push true, a sent true gives undefined and so no override of push, while false is
  // stored as false. Without a boolean the former push stays. Email is carried over in each case.
  const wanted = typeof sent !== 'boolean' ? push : sent === general.push ? undefined : sent;
  return channelsOf({ push: wanted, email });
}
