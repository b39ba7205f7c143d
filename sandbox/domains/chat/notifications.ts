import type { NotificationChannels, NotificationKey, NotificationPreferences } from '#core/records/settings.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';

const DIRECT: NotificationChannels = { push: true, email: true };
const TO_SCREEN: NotificationChannels = { push: true, email: false };
const OFF: NotificationChannels = { push: false, email: false };

/** What people are told of until they choose otherwise. */
const DEFAULTS: NotificationPreferences = {
  taskAssigned: DIRECT,
  taskCompleted: TO_SCREEN,
  taskStatusChanged: TO_SCREEN,
  dueDateChanged: TO_SCREEN,
  taskCommented: TO_SCREEN,
  projectCommented: TO_SCREEN,
  invoiceCommented: TO_SCREEN,
  mentioned: DIRECT,
  directMessages: DIRECT,
  taskAdded: OFF,
  taskTurnedIn: TO_SCREEN,
  taskClosed: TO_SCREEN,
  taskDeleted: TO_SCREEN,
  anyTaskStatusChanged: OFF,
  taskUnassigned: TO_SCREEN,
  dailySummary: false,
  weeklySummary: false,
};

type Member = Pick<CompanyUserRow, 'id'>;

/** What somebody wants to be told of everywhere. */
export function notificationsOf(
  member: Member,
  { preferences }: Pick<Records, 'preferences'>,
): NotificationPreferences {
  return { ...DEFAULTS, ...preferences.find((row) => row.company_user_id === member.id)?.notifications };
}

/** Whether an event of a project reaches somebody's screen. */
export function wantsNotice(
  member: Member,
  key: NotificationKey,
  projectId: string | null,
  records: Pick<Records, 'preferences' | 'notificationOverrides'>,
): boolean {
  const override = records.notificationOverrides.find(
    (row) => row.company_user_id === member.id && row.project_id === projectId && row.key === key,
  );
  return override?.push ?? notificationsOf(member, records)[key].push;
}
