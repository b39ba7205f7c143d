import { CLIENT_LABELS } from '#core/clients/clientLabels.ts';
import { CLIENT_STATUS_CHOICES } from '#core/clients/clientStatusTags.ts';
import { readAmount } from '#core/lib/money.ts';
import type { Client, ClientStatus } from '#core/records/client.ts';
import type { ClientChanges } from '#core/services/clients.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** What the form calls its fields. */
export const LABELS = {
  ...CLIENT_LABELS,
  billable_client_id: 'Billable Client',
  watch_emails: 'Email addresses',
  watch_domains: 'Domains',
} as const;

type Field = keyof typeof LABELS;

export type ClientText = Exclude<Field, 'status' | 'email_on_invoice_paid'>;

/** A client as its form holds it: an empty text for what there is none of. */
export interface ClientForm extends Readonly<Record<ClientText, string>> {
  readonly status: ClientStatus;
  readonly email_on_invoice_paid: boolean;
}

export const toClientForm = (client: Client): ClientForm => ({
  name: client.name,
  email: client.email ?? '',
  accounting_email: client.accounting_email ?? '',
  email_on_invoice_paid: client.email_on_invoice_paid,
  invoice_notes: client.invoice_notes ?? '',
  url: client.url ?? '',
  status: client.status,
  default_client_rate: String(client.default_client_rate || ''),
  billable_client_id: client.billable_client_id ?? '',
  representative_name: client.representative_name ?? '',
  phone: client.phone ?? '',
  address1: client.address1 ?? '',
  address2: client.address2 ?? '',
  city: client.city ?? '',
  state: client.state ?? '',
  zip: client.zip ?? '',
  tax_id: client.tax_id ?? '',
  source: client.source ?? '',
  color: client.color ?? '',
  watch_emails: client.watch_emails.join(', '),
  watch_domains: client.watch_domains.join(', '),
});

/** The form as people see it, who know other clients by their names. */
export const clientParts = (clients: readonly Client[]): readonly FormPart<ClientForm>[] =>
  Object.entries(LABELS).map(([name, label]) => {
    const field = name as Field;
    return { label, fields: [field], words: (form) => wordsOf(field, form, clients) };
  });

function wordsOf(field: Field, form: ClientForm, clients: readonly Client[]): string {
  if (field === 'status') return CLIENT_STATUS_CHOICES.find(({ value }) => value === form.status)?.label ?? '';
  if (field === 'email_on_invoice_paid') return form[field] ? 'yes' : 'no';
  if (field === 'billable_client_id') return clients.find(({ id }) => id === form[field])?.name ?? '';
  return form[field];
}

/**
 * What to send of what was changed. A client keeps its colour until it gets another one. `removed` are the people taken off
 * it; only a list of those who stay, made of the `newest` one, leaves everybody there whom a colleague has added.
 */
export function toClientChanges(
  { color, default_client_rate: rate, ...changes }: Partial<ClientForm>,
  removed: readonly number[],
  { users }: Pick<Client, 'users'>,
): ClientChanges {
  return {
    ...changes,
    ...(changes.name !== undefined && { name: changes.name.trim() }),
    ...(color && { color }),
    ...(rate !== undefined && { default_client_rate: readAmount(rate) ?? 0 }),
    ...(users.some(({ id }) => removed.includes(id)) && {
      users: users.flatMap(({ id }) => (removed.includes(id) ? [] : [id])),
    }),
  };
}
