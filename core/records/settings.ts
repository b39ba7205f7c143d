import { answer, type Fields, list, Maybe, maybe, needed, neededNumber, record } from './record.ts';

/** A mailbox that the server reads, and sends from when it has an outgoing server. Its password never leaves the server. */
export interface MailConnection {
  readonly id: number;
  readonly label: string | null;
  readonly host: string;
  readonly port: number;
  readonly username: string;
  readonly use_ssl: boolean;
  readonly has_password: boolean;
  readonly status: 'connected' | 'error' | 'unverified';
  readonly last_error: string | null;
  readonly last_tested_at: string | null;
  readonly smtp_host: string | null;
  readonly smtp_port: number | null;
  readonly smtp_encryption: 'tls' | 'ssl' | null;
  readonly from_name: string | null;
  readonly signature: string | null;
  /** A test mail has gone out. */
  readonly can_send: boolean;
}

export const mailConnection = record<MailConnection>({
  id: neededNumber,
  host: '',
  port: 0,
  username: '',
  use_ssl: true,
  has_password: false,
  status: 'unverified',
  can_send: false,
});

/** A personal key for tools that act as their owner. */
export interface ApiKey {
  readonly id: number;
  readonly name: string;
  /** The one that this very session uses. */
  readonly is_current: boolean;
  readonly created_at: string;
  readonly last_used_at: string | null;
}

export const apiKey = record<ApiKey>({ id: neededNumber, name: '', is_current: false, created_at: '' });

export interface CalendarConnection {
  readonly id: number;
  readonly email: string | null;
  readonly label: string | null;
}

export const calendarConnection = record<CalendarConnection>({ id: neededNumber });

export interface CalendarEvent {
  /** With a time in the calendar's own zone; days alone when it lasts all day, and then the end is the day after. */
  readonly start: string;
  readonly end: string;
  readonly title: string;
  readonly color: string | null;
  readonly location: string | null;
  readonly description: string | null;
  readonly hangoutLink: string | null;
  readonly htmlLink: string | null;
}

export const calendarEvent = record<CalendarEvent>({ start: needed, end: needed, title: '' });

export type NotificationKey =
  | 'taskAssigned'
  | 'taskCompleted'
  | 'taskStatusChanged'
  | 'dueDateChanged'
  | 'taskCommented'
  | 'projectCommented'
  | 'invoiceCommented'
  | 'mentioned'
  | 'directMessages'
  | 'taskAdded'
  | 'taskTurnedIn'
  | 'taskClosed'
  | 'taskDeleted'
  | 'anyTaskStatusChanged'
  | 'taskUnassigned';

export interface NotificationChannels {
  readonly push: boolean;
  readonly email: boolean;
}

export type NotificationPreferences = Readonly<Record<NotificationKey, NotificationChannels>> & {
  readonly dailySummary: boolean;
  readonly weeklySummary: boolean;
};

const BOTH: NotificationChannels = { push: true, email: true };
const PUSH: NotificationChannels = { push: true, email: false };
const OFF: NotificationChannels = { push: false, email: false };

/** What people are told of until they choose otherwise. */
export const DEFAULT_NOTIFICATION_PREFERENCES: NotificationPreferences = {
  taskAssigned: BOTH,
  taskCompleted: OFF,
  taskStatusChanged: PUSH,
  dueDateChanged: BOTH,
  taskCommented: PUSH,
  projectCommented: PUSH,
  invoiceCommented: PUSH,
  mentioned: BOTH,
  directMessages: PUSH,
  taskAdded: OFF,
  taskTurnedIn: OFF,
  taskClosed: OFF,
  taskDeleted: OFF,
  anyTaskStatusChanged: OFF,
  taskUnassigned: PUSH,
  dailySummary: false,
  weeklySummary: false,
};

const channels = record<NotificationChannels>({ push: false, email: false });

/** A missing choice is the usual one: the whole record is saved again, and must not switch it off. */
const choice = (key: NotificationKey) => new Maybe(channels.read, DEFAULT_NOTIFICATION_PREFERENCES[key]);

export const notificationPreferences = answer<NotificationPreferences>({
  taskAssigned: choice('taskAssigned'),
  taskCompleted: choice('taskCompleted'),
  taskStatusChanged: choice('taskStatusChanged'),
  dueDateChanged: choice('dueDateChanged'),
  taskCommented: choice('taskCommented'),
  projectCommented: choice('projectCommented'),
  invoiceCommented: choice('invoiceCommented'),
  mentioned: choice('mentioned'),
  directMessages: choice('directMessages'),
  taskAdded: choice('taskAdded'),
  taskTurnedIn: choice('taskTurnedIn'),
  taskClosed: choice('taskClosed'),
  taskDeleted: choice('taskDeleted'),
  anyTaskStatusChanged: choice('anyTaskStatusChanged'),
  taskUnassigned: choice('taskUnassigned'),
  dailySummary: false,
  weeklySummary: false,
});

interface OverridingProject {
  readonly id: string;
  readonly name: string;
}

/** The projects whose setting differs from the person's own choice. */
export interface NotificationOverride {
  readonly count: number;
  readonly projects: readonly OverridingProject[];
}

export type NotificationOverrides = Readonly<Partial<Record<NotificationKey, NotificationOverride>>>;

const override = record<NotificationOverride>({
  count: 0,
  projects: list(record<OverridingProject>({ id: needed, name: '' })),
});

export const notificationOverrides = answer<NotificationOverrides>(
  Object.fromEntries(
    Object.keys(DEFAULT_NOTIFICATION_PREFERENCES).map((key) => [key, maybe(override)]),
  ) as Fields<NotificationOverrides>,
);

/** Which task chats a person's list shows: all that they may see, or those that they take part in. */
export type ChatVisibility = 'all' | 'participating';

/** Minutes before a task message is mailed. */
export interface ChatEmailDelays {
  readonly regular: number;
  /** For tasks of urgent or high priority. */
  readonly urgent: number;
}

/** Codes of languages. */
export interface LanguageSettings {
  /** Into which the person has messages translated. */
  readonly preferred_language: string | null;
  /** In which the company writes. */
  readonly company_base_language: string | null;
}

/** Whether messages of bots count as unread and notify like those of people. */
export interface BotCounting {
  readonly bot_messages_notify: boolean;
}
