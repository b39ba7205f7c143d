import { plainAmount } from '#core/lib/money.ts';
import type { Client } from '#core/records/client.ts';
import { listInvoices } from '#core/services/invoices.ts';
import { lastPage } from '#ui/lists/lastPage.ts';
import { type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';

export const PAGE_SIZE = 10;

/** What the server is asked for. Filters that make no difference there are as usual. */
export interface InvoiceChoice extends InvoiceListFilters {
  /** By which the server knows the client. */
  readonly askedClient: number | string;
  /** From 0. */
  readonly page: number;
}

export function toChoice(filters: InvoiceListFilters, client: Client | undefined, page: number): InvoiceChoice {
  const { view, active } = USUAL_FILTERS;
  return {
    ...filters,
    view,
    active,
    amount: plainAmount(filters.amount) ?? '', // what is no amount finds all
    askedClient: client?.client_company_id ?? filters.client,
    page,
  };
}

/** The chosen page; the last one when there are fewer by now. */
export async function loadInvoices(choice: InvoiceChoice, signal: AbortSignal) {
  const ask = async (page: number) => {
    const { tab, month, askedClient, status, sort, order, search, amount, compare } = choice;
    const answer = await listInvoices(
      tab,
      month,
      askedClient,
      status,
      page,
      PAGE_SIZE,
      sort,
      order,
      search,
      amount,
      compare,
      signal,
    );
    return answer.success ? { ...answer, page } : answer;
  };
  const answer = await ask(choice.page);
  const last = answer.success ? lastPage(answer.totalInvoices, PAGE_SIZE) : choice.page;
  return last < choice.page ? ask(last) : answer;
}
