import { escapeHtml } from '#core/lib/html.ts';
import type { Client } from '#core/records/client.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** The mail by which an invoice goes to its client, as it is being written. */
export interface MailForm {
  readonly senderName: string;
  readonly subject: string;
  readonly clientEmail: string;
  readonly copies: readonly string[];
  /** An address that is typed, and no entry of the list yet. */
  readonly nextCopy: string;
  /** Markup, without the styles that mails begin with. */
  readonly body: string;
}

export const MAIL_PARTS: readonly FormPart<MailForm>[] = [
  { label: 'Sender Name', fields: ['senderName'] },
  { label: 'Subject', fields: ['subject'] },
  { label: 'Client Email', fields: ['clientEmail'] },
  { label: 'CC', fields: ['copies', 'nextCopy'], words: (form) => copiesOf(form).join(', ') },
  { label: 'Text', fields: ['body'], words: ({ body }) => body.replace(/<[^<>]*>/g, ' ') },
];

/** Lines of a mail lie close together, whatever shows it. */
export const MAIL_STYLES = 'p {font-size: 12px;} *{margin: 0; padding: 0;} ';

/** Greets whoever stands for the client. */
export function firstBody({ name, representative_name }: Pick<Client, 'name' | 'representative_name'>): string {
  const greeted = escapeHtml(representative_name ?? name);
  return `<h4>Dear ${greeted}</h4><br /><p>Download and view the invoice by clicking following button.</p><br>`;
}

/** The text as it is mailed. Empty paragraphs would have no height. */
export const mailBody = (body: string) => `<style>${MAIL_STYLES}</style>${body.replaceAll('<p></p>', '<br />')}`;

/** Who gets a copy: an address that was left in the field, too. */
export const copiesOf = ({ copies, nextCopy }: Pick<MailForm, 'copies' | 'nextCopy'>) =>
  [...copies, nextCopy].map((address) => address.trim()).filter(Boolean);
