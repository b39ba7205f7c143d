import type {
  ApiKey,
  CalendarConnection,
  CalendarEvent,
  MailConnection,
  NotificationChannels,
  NotificationKey,
  NotificationPreferences,
} from '#core/records/settings.ts';

export type ApiTokenRow = Omit<ApiKey, 'is_current'> & { readonly user_id: number; readonly token_hash: string };

/** What a member has chosen; whoever has no row has the defaults. */
export interface PreferencesRow {
  readonly company_user_id: number;
  readonly notifications: Partial<NotificationPreferences>;
  /** Minutes before a task message is mailed. */
  readonly chat_email_delays: { readonly regular: number; readonly urgent: number };
  /** Bots' messages count like people's. */
  readonly bot_messages_notify: boolean;
  readonly chat_visibility: 'all' | 'participating';
  readonly preferred_language: string | null;
  readonly marketing_emails: boolean;
  readonly feature_releases_emails: boolean;
}

/** Where a project's notifications differ from the member's own choice: on one channel or on both. */
export interface NotificationOverrideRow extends Partial<NotificationChannels> {
  readonly company_user_id: number;
  readonly project_id: string;
  readonly key: NotificationKey;
}

export interface MailboxRow extends MailConnection {
  readonly user_id: number;
  /** Its server doesn't take the stored password. */
  readonly is_refused?: boolean;
}

/** Somebody who was sent to the page on which Google asks whether we may read a calendar. */
export interface CalendarSignInRow {
  readonly token: string;
  readonly user_id: number;
  /** The address of the client, to which Google leads back. */
  readonly asked_from: string;
}

export interface SettingsRecords {
  mailConnections: MailboxRow[];
  apiTokens: ApiTokenRow[];
  calendarConnections: (CalendarConnection & { user_id: number })[];
  calendarSignIns: CalendarSignInRow[];
  calendarEvents: (CalendarEvent & { id: number; connection_id: number })[];
  preferences: PreferencesRow[];
  notificationOverrides: NotificationOverrideRow[];
}
