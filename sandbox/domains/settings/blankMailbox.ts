/*
 * Holds the values a mailbox starts with; whoever builds a row from them has to add `id` and
 * `user_id`.
 */
import type { MailboxRow } from './settingsRecords.ts';

export const BLANK_MAILBOX: Omit<MailboxRow, 'id' | 'user_id'> = {
  label: null,
  host: '',
  port: 993,
  username: '',
  use_ssl: true,
  has_password: false,
  status: 'unverified',
  last_error: null,
  last_tested_at: null,
  smtp_host: null,
  smtp_port: null,
  smtp_encryption: null,
  from_name: null,
  signature: null,
  can_send: false,
};
