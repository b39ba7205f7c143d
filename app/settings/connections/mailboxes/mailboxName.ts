/*
 * Names a mailbox by its trimmed label, else its username, else its host.
 */
import type { MailConnection } from '#core/records/settings.ts';

export const mailboxName = ({ label, username, host }: Pick<MailConnection, 'label' | 'username' | 'host'>): string =>
  label?.trim() || username || host || 'Mailbox';
