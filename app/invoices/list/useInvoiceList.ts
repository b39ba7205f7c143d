import { useState } from 'react';
import type { Invoice } from '#core/records/invoice.ts';
import { listInvoices } from '#core/services/invoices.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { type ChangedInvoice, type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';

/** The page's list of invoices: what it shows, and what follows from changes made anywhere on the page. */
export interface InvoiceList {
  readonly filters: InvoiceListFilters;
  readonly change: (changes: Partial<InvoiceListFilters>) => void;
  /** The present page of it; none until one is loaded. */
  readonly invoices: readonly Invoice[] | undefined;
  readonly failure: string | undefined;
  /** For what the server has taken, here or in another window: rows and cards follow. */
  readonly take: (changed: ChangedInvoice) => void;
  /** The same for one that is deleted. */
  readonly remove: (id: Invoice['id']) => void;
  /** Loads rows and cards anew. */
  readonly reload: () => Promise<void>;
}

export function useInvoiceList(): InvoiceList {
  const [filters, setFilters] = useState(USUAL_FILTERS);
  const { tab, month, client, status, sort, order, search, amount, compare } = filters;
  const request = useRequest(JSON.stringify(filters), (signal) =>
    listInvoices(tab, month, client, status, 0, 10, sort, order, search, amount, compare, signal),
  );
  return {
    filters,
    change: (changes) => setFilters((now) => ({ ...now, ...changes })),
    invoices: request.data?.invoices,
    failure: request.failure,
    take: () => void request.reload(),
    remove: () => void request.reload(),
    reload: request.reload,
  };
}
