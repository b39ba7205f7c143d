import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useClient } from '#components/clients/useClient.ts';
import { useKnownClients } from '#components/clients/useKnownClients.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { type AddressChange, useListAddress } from '#ui/browse/useListAddress.ts';
import { useSearchText } from '#ui/browse/useSearchText.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { ChangedInvoice } from '../changedInvoice.ts';
import { FILTER_KEYS } from './filterKeys.ts';
import { readStoredTotals, storeFilters } from './filterStorage.ts';
import { type InvoiceChoice, loadInvoices, toChoice } from './invoiceChoice.ts';
import { type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';
import { type TotalsByYear, totalsByYear } from './statusTotals.ts';
import { useSettled } from './useSettled.ts';

/** A filter as it is typed. */
type TypedFilter = Pick<ReturnType<typeof useSearchText>, 'text' | 'setText' | 'searchNow'>;

/** The page's list of invoices: what it shows, and what follows from changes made anywhere on the page. */
export interface InvoiceList {
  readonly filters: InvoiceListFilters;
  readonly change: (change: AddressChange<InvoiceListFilters>) => void;
  readonly reset: () => void;
  readonly search: TypedFilter;
  readonly amount: TypedFilter;
  /** The present page of it; none until one is loaded. While others load, and when that fails, those that were there. */
  readonly invoices: readonly Invoice[] | undefined;
  /** What these answer, where that isn't what is chosen. */
  readonly shownChoice: InvoiceChoice | undefined;
  /** From 0. */
  readonly page: number;
  readonly choosePage: (page: number) => void;
  /** Of all pages. */
  readonly total: number;
  /** Those of the last visit, until there is an answer. */
  readonly totals: TotalsByYear | undefined;
  readonly failure: string | undefined;
  /** For what the server has taken, here or in another window: rows and cards follow. */
  readonly take: (changed: ChangedInvoice) => void;
  /** The same for one that is deleted. */
  readonly remove: (id: Invoice['id']) => void;
  /** Loads rows and cards anew. */
  readonly reload: () => Promise<void>;
}

/** These leave the page of the list as it is. */
const KEEPING_PAGE = { sort: '', order: '', view: '', active: '' };

/** Milliseconds: several notifications may come of one change. */
const TOGETHER = 50;

export function useInvoiceList(): InvoiceList {
  const { getItem, setItem } = useAppContext();
  const { address: filters, search, change: write } = useListAddress(FILTER_KEYS, true);
  const amount = useSearchText(filters.amount, (typed) => write({ amount: typed }));

  const [page, setPage] = useState(0);
  const narrowedBy = JSON.stringify({ ...filters, ...KEEPING_PAGE });
  const [pagedBy, setPagedBy] = useState(narrowedBy);
  if (pagedBy !== narrowedBy) {
    setPagedBy(narrowedBy);
    setPage(0);
  }

  const client = useClient(filters.client);
  const areClientsLoading = useKnownClients().isLoading;
  const choice = toChoice(filters, client, page);
  const { isSettled, times, noteClick } = useSettled(JSON.stringify(choice), search.isTyping || amount.isTyping);
  const isReady = isSettled && !(filters.client && areClientsLoading);
  const request = useRequest(isReady ? JSON.stringify({ ...choice, times }) : undefined, async (signal) => {
    const answer = await loadInvoices(choice, signal);
    if (!answer.success) return answer;
    if (!signal.aborted) setItem('invoices', answer.invoices); // chats find there whose an invoice is
    return { ...answer, totals: totalsByYear(answer) };
  });
  const { data, previous, previousKey, failure, reload } = request;
  const shown = data ?? previous;
  const [lastVisit] = useState(readStoredTotals);
  const loadedTotals = shown?.totals;
  useEffect(() => storeFilters(filters, loadedTotals, getItem('userData')), [filters, loadedTotals, getItem]);

  const reloadSoon = useDebouncedCallback(reload, TOGETHER);
  const isInView = filters.view === USUAL_FILTERS.view;
  /** Somebody came back to the window while another tab was in view. */
  const hasMissed = useRef(false);
  const catchUp = () => {
    hasMissed.current = !isInView;
    if (isInView) reloadSoon();
  };
  useRefetchOnReturn(catchUp, { minHiddenTime: 0 });
  const catchUpInView = useEffectEvent(() => hasMissed.current && catchUp());
  useEffect(() => void (isInView && catchUpInView()), [isInView]);
  const edit = (change: (invoices: readonly Invoice[]) => readonly Invoice[]) => {
    request.change((now) => ({ ...now, invoices: change(now.invoices) }));
    reloadSoon();
  };

  const change = (changed: AddressChange<InvoiceListFilters>) => {
    noteClick();
    write({ amount: amount.take() });
    write(changed);
    // Who chooses once more what is chosen already gets the first page, too.
    if (Object.keys(changed).some((name) => !(name in KEEPING_PAGE))) setPage(0);
  };
  return {
    filters,
    change,
    reset: () => {
      search.setText('');
      amount.setText('');
      change(USUAL_FILTERS);
    },
    search,
    amount,
    invoices: shown?.invoices,
    shownChoice: useMemo(
      () => (data || previousKey === undefined ? undefined : (JSON.parse(previousKey) as InvoiceChoice)),
      [data, previousKey],
    ),
    page: data?.page ?? (failure === undefined ? page : (previous?.page ?? page)),
    choosePage: (chosen) => {
      if (chosen === page) void reload(); // it failed, or was the last one for a while
      else setPage(chosen);
    },
    total: shown?.totalInvoices ?? 0,
    totals: loadedTotals ?? lastVisit,
    failure,
    take: (changed) => edit((rows) => rows.map((row) => (row.id === changed.id ? { ...row, ...changed } : row))),
    remove: (id) => edit((rows) => rows.filter((row) => row.id !== id)),
    reload,
  };
}
