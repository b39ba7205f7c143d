import { withoutStandIns } from '#core/records/record.ts';
import type { MailConnection } from '#core/records/settings.ts';
import type { MailConnectionForm } from '#core/services/mailConnections.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { withoutUnknown } from '#ui/forms/withoutUnknown.ts';

/** A mailbox as its form holds it. The names are the server's, which says by them what is wrong. */
export interface MailboxForm {
  readonly host: string;
  readonly port: string;
  readonly username: string;
  readonly label: string;
  /** Empty to keep the saved one. */
  readonly password: string;
  readonly use_ssl: boolean;
  readonly smtp_host: string;
  readonly smtp_port: string;
  readonly smtp_encryption: 'tls' | 'ssl';
  readonly from_name: string;
  readonly signature: string;
}

const IMAP_PORT = 993;
const SMTP_PORT = 587;

export const NEW_MAILBOX: MailboxForm = {
  host: '',
  port: String(IMAP_PORT),
  username: '',
  label: '',
  password: '',
  use_ssl: true,
  smtp_host: '',
  smtp_port: String(SMTP_PORT),
  smtp_encryption: 'tls',
  from_name: '',
  signature: '',
};

export const LABELS = {
  host: 'IMAP host',
  port: 'Port',
  username: 'Username / email',
  label: 'Label',
  use_ssl: 'Use SSL/TLS (recommended)',
  smtp_host: 'Outgoing server',
  smtp_port: 'Outgoing port',
  smtp_encryption: 'Encryption',
  from_name: 'Name recipients see',
  signature: 'Sign-off',
} as const;

/** What can be changed in another window, too. Nobody but the person knows what they typed as the password. */
export const PARTS: readonly FormPart<MailboxForm>[] = Object.entries(LABELS).map(([name, label]) => ({
  label,
  fields: [name as keyof typeof LABELS],
}));

export const toMailboxForm = (mailbox: MailConnection): MailboxForm => ({
  host: mailbox.host,
  port: String(mailbox.port || IMAP_PORT),
  username: mailbox.username,
  label: mailbox.label ?? '',
  password: '',
  use_ssl: mailbox.use_ssl,
  smtp_host: mailbox.smtp_host ?? '',
  smtp_port: String(mailbox.smtp_port || SMTP_PORT),
  smtp_encryption: mailbox.smtp_encryption || 'tls',
  from_name: mailbox.from_name ?? '',
  signature: mailbox.signature ?? '',
});

/** What is sent of it. Without an outgoing server the mailbox is only read. */
export function toMailConnection(form: MailboxForm): MailConnectionForm {
  const smtp_host = form.smtp_host.trim();
  return {
    host: form.host.trim(),
    port: Number(form.port),
    username: form.username.trim(),
    label: form.label.trim(),
    use_ssl: form.use_ssl,
    smtp_host,
    smtp_port: smtp_host ? Number(form.smtp_port) || SMTP_PORT : null,
    smtp_encryption: smtp_host ? form.smtp_encryption : null,
    from_name: form.from_name.trim(),
    signature: form.signature.trim(),
    ...(form.password && { password: form.password }),
  };
}

/** The same of one that is there already. What the server's record of it lacks stays as it is, unless it was typed. */
export function toCorrection(
  form: MailboxForm,
  changes: Partial<MailboxForm>,
  record: MailConnection,
): Partial<MailConnectionForm> {
  const { password, smtp_port, smtp_encryption, ...fields } = toMailConnection(form);
  const known = withoutUnknown(fields, withoutStandIns(record), changes);
  return { ...known, ...('smtp_host' in known && { smtp_port, smtp_encryption }), ...(password && { password }) };
}

const isPort = (port: string) => /^\s*\d+\s*$/.test(port) && Number(port) >= 1 && Number(port) <= 65_535;
const NO_PORT = 'A port is a whole number from 1 to 65535';

/** Why the form can be neither tried nor saved. A password must be typed unless the saved one is kept. */
export function faultIn(form: MailboxForm, keepsPassword: boolean): Refusal | undefined {
  const { host, port, username, password, smtp_host, smtp_port } = form;
  const missing = Object.entries({ host: host.trim(), port: Number(port), username: username.trim() })
    .filter(([, value]) => !value)
    .map(([name]) => [name, 'Required']);
  if (missing.length > 0) {
    return { message: 'Host, port and username are required', errors: Object.fromEntries(missing) };
  }
  if (!isPort(port)) return { message: NO_PORT, errors: { port: NO_PORT } };
  if (!password && !keepsPassword) {
    return { message: 'Enter your mailbox app-password', errors: { password: 'Required' } };
  }
  if (smtp_host.trim() && Number(smtp_port) !== 0 && !isPort(smtp_port)) {
    return { message: NO_PORT, errors: { smtp_port: NO_PORT } };
  }
  return undefined;
}
