import { createHash } from 'node:crypto';
import type { CalendarEvent } from '#core/records/settings.ts';
import type { Days } from '../../daysFrom.ts';
import { projectId, who } from '../../demoIds.ts';
import { BLANK_MAILBOX } from './blankMailbox.ts';
import type { MailboxRow, SettingsRecords } from './settingsRecords.ts';

export function demoSettings(days: Days): SettingsRecords {
  const mailbox = (id: number, fields: Partial<MailboxRow> & Pick<MailboxRow, 'username' | 'status'>) => ({
    ...BLANK_MAILBOX,
    id,
    user_id: 1,
    host: 'imap.northlight.example',
    has_password: true,
    ...fields,
  });
  const event = (id: number, start: string, end: string, title: string, more: Partial<CalendarEvent> = {}) => ({
    id,
    connection_id: 1,
    start,
    end,
    title,
    color: null,
    location: null,
    description: null,
    hangoutLink: null,
    htmlLink: null,
    ...more,
  });

  return {
    mailConnections: [
      mailbox(1, {
        status: 'connected',
        label: 'Studio',
        username: 'mara@northlight.example',
        last_tested_at: days.at(-3, '08:15'),
        smtp_host: 'smtp.northlight.example',
        smtp_port: 587,
        smtp_encryption: 'tls',
        from_name: 'Mara Lindqvist',
        signature: 'Mara Lindqvist\nNorthlight Studio\nnorthlight.example',
        can_send: true,
      }),
      mailbox(2, {
        status: 'error',
        label: 'Invoices',
        username: 'billing@northlight.example',
        last_error: 'The server refused the user name or the app-password.',
        is_refused: true,
        last_tested_at: days.at(-1, '07:50'),
      }),
      mailbox(3, { status: 'unverified', username: 'hello@fjordandfern.example', host: 'mail.fjordandfern.example' }),
    ],
    apiTokens: [
      ['Terminal on the laptop', -120, days.ago(40 * 60)] as const,
      ['Weekly report', -14, null] as const, // never used
    ].map(([name, created, last_used_at], index) => ({
      id: index + 1,
      user_id: 1,
      name,
      token_hash: createHash('sha256')
        .update(`demo-key-${index + 1}`)
        .digest('hex'),
      created_at: days.at(created, '13:00'),
      last_used_at,
    })),
    calendarConnections: [{ id: 1, user_id: 1, email: 'mara@northlight.example', label: 'Work' }],
    calendarSignIns: [],
    calendarEvents: [
      event(1, `${days.day(0)}T10:00:00`, `${days.day(0)}T10:45:00`, 'Kestrel: weekly call', {
        color: '#0b8043',
        description: 'Clusters on the islands, then the budget for spring.',
        hangoutLink: 'https://meet.northlight.example/kestrel',
      }),
      // All day: it ends when the next day begins.
      event(2, days.day(1), days.day(2), 'Studio closed for painting', { location: '14 Lantern Street' }),
      event(3, `${days.day(2)}T22:30:00`, `${days.day(3)}T01:00:00`, 'Move the booking server', {
        color: '#d50000',
        description: 'Past midnight, while nobody books.',
      }),
    ],
    preferences: [
      {
        company_user_id: who.mara,
        notifications: {
          taskCommented: { push: true, email: true },
          taskTurnedIn: { push: true, email: false },
          weeklySummary: true,
        },
        chat_email_delays: { regular: 10, urgent: 1 },
        bot_messages_notify: false,
        chat_visibility: 'all',
        preferred_language: null,
        marketing_emails: false,
        feature_releases_emails: true,
      },
    ],
    notificationOverrides: [
      { company_user_id: who.mara, project_id: projectId(3), key: 'taskCommented', push: false, email: false },
    ],
  };
}
