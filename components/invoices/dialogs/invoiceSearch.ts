import type { Client } from '#core/records/client.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { Project } from '#core/records/project.ts';

export interface InvoiceSearch {
  readonly text: string;
  /** None for all. */
  readonly client?: Pick<Client, 'id' | 'client_company_id'> | undefined;
  /** Empty for all. */
  readonly projectId: Project['id'] | '';
  /** As they are ticked. */
  readonly statuses: readonly InvoiceStatus[];
}

export const FIND_INVOICE_STATUSES = {
  open: 'Open',
  sent: 'Sent',
  paid: 'Paid',
  voided: 'Voided',
} as const satisfies Record<InvoiceStatus, string>;

export const ALL_STATUSES = Object.keys(FIND_INVOICE_STATUSES) as readonly InvoiceStatus[];

export const ALL_OPEN: InvoiceSearch = { text: '', projectId: '', statuses: ['open'] };

/** In their own order, so that the same ones are one search. With none ticked, the open ones. */
export function searchedStatuses(ticked: readonly InvoiceStatus[]): readonly InvoiceStatus[] {
  return ticked.length === 0 ? ALL_OPEN.statuses : ALL_STATUSES.filter((status) => ticked.includes(status));
}
