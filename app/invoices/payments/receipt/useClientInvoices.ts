import { useState } from 'react';
import { findMoneyError, plainAmount } from '#core/lib/money.ts';
import type { Client } from '#core/records/client.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { listInvoices } from '#core/services/invoices.ts';
import { pause } from '#ui/loading/pause.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const STATUSES: readonly InvoiceStatus[] = ['sent', 'open', 'paid', 'voided'];
const PAUSE_MS = 500;
export const PAGE_SIZE = 3;

const ALL = { amount: '', number: '', page: 0 };

/** The invoices of a client, some at a time. They are asked for before anybody opens their list. */
export function useClientInvoices(client: Pick<Client, 'id' | 'client_company_id'> | null) {
  const [search, setSearch] = useState(ALL);
  /** Counts the changes of their payments: no earlier answer is shown again after one. */
  const [version, setVersion] = useState(0);
  const amount = plainAmount(search.amount);
  const error = findMoneyError(search.amount);
  const query =
    client && !error ? { ...search, version, amount, number: search.number.trim(), client: keyOf(client) } : undefined;
  const request = useRequest(query && JSON.stringify(query), async (signal) => {
    await pause(PAUSE_MS, signal);
    const asked = query!;
    // An empty comparison: just that amount.
    const answer = await listInvoices(
      'all',
      0,
      asked.client,
      STATUSES,
      asked.page,
      PAGE_SIZE,
      'created_at',
      'desc',
      asked.number,
      amount,
      '',
      signal,
    );
    return answer.success ? { ...answer, asked } : answer;
  });
  const { previous, failure } = request;
  const isOfClient = client && previous?.asked.client === keyOf(client);
  /** After a failure they can be chosen, so they have to know every payment. */
  const isOutdated = failure !== undefined && previous?.asked.version !== version;
  return {
    search,
    /** What is wrong with the amount that is searched for. */
    error,
    /** Those of the last search stay until the next ones are there, and when that fails. */
    found: request.data ?? (isOfClient && !isOutdated ? previous : undefined),
    isLoading: request.isLoading && query !== undefined,
    failure,
    retry: request.reload,
    reload: () => setVersion((now) => now + 1),
    find: (changes: Partial<typeof ALL>) => setSearch((now) => ({ ...now, page: 0, ...changes })),
    showAll: () => setSearch(ALL),
  };
}

const keyOf = ({ id, client_company_id }: Pick<Client, 'id' | 'client_company_id'>) => client_company_id ?? id;
