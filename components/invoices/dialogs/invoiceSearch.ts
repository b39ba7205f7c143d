import { ALL_INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { Client } from '#core/records/client.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { Project } from '#core/records/project.ts';
import { listInvoices } from '#core/services/invoices.ts';

export interface InvoiceSearch {
  readonly text: string;
  /** None for all. */
  readonly client?: Pick<Client, 'id' | 'client_company_id'> | undefined;
  /** Empty for all. */
  readonly projectId: Project['id'] | '';
  /** As they are ticked. */
  readonly statuses: readonly InvoiceStatus[];
}

export const ALL_OPEN: InvoiceSearch = { text: '', projectId: '', statuses: ['open'] };

/** At most so many are listed, the newest. */
const MOST = 50;

/** What to ask the server for. With no status ticked, for the open ones. */
export function toInvoiceQuery({ text, client, projectId, statuses }: InvoiceSearch) {
  return {
    client: client ? (client.client_company_id ?? client.id) : '',
    statuses:
      statuses.length === 0 ? ALL_OPEN.statuses : ALL_INVOICE_STATUSES.filter((status) => statuses.includes(status)),
    text: text.trim(),
    projectId: projectId || undefined,
  };
}

export function findInvoices(query: ReturnType<typeof toInvoiceQuery>, signal: AbortSignal) {
  const { client, statuses, text, projectId } = query;
  return listInvoices(
    'all',
    0,
    client,
    statuses,
    0,
    MOST,
    'created_at',
    'desc',
    text,
    '',
    'greater',
    signal,
    projectId,
  );
}
