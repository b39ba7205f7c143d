import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { SortDirection } from '#core/records/sortDirection.ts';
import type { InvoiceSort } from '#core/services/invoices.ts';

/** What the page shows, as its address says it. */
export interface InvoiceListFilters {
  /** "all", or a year. */
  readonly tab: string;
  /** In the order in which they were chosen; none lets all pass. */
  readonly status: readonly InvoiceStatus[];
  /** The client's `id`; empty for all. */
  readonly client: string;
  readonly sort: InvoiceSort;
  readonly order: SortDirection;
  /** Which of the page's tabs is in view. */
  readonly view: string;
  readonly search: string;
  /** As typed. */
  readonly amount: string;
  readonly compare: 'greater' | 'less';
  /** Only active clients are offered. */
  readonly active: boolean;
  /** 1 to 12, or 0 for all. */
  readonly month: number;
}

export const USUAL_FILTERS: InvoiceListFilters = {
  tab: 'all',
  status: ['open', 'sent'],
  client: '',
  sort: 'created_at',
  order: 'desc',
  view: 'invoices',
  search: '',
  amount: '',
  compare: 'greater',
  active: true,
  month: 0,
};
