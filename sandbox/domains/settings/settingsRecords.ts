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

export interface SettingsRecords {
  mailConnections: (MailConnection & { user_id: number })[];
  apiTokens: ApiTokenRow[];
  calendarConnections: (CalendarConnection & { user_id: number })[];
  calendarEvents: (CalendarEvent & { id: number; connection_id: number })[];
  preferences: PreferencesRow[];
  notificationOverrides: NotificationOverrideRow[];
}
