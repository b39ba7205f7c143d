import { ALL_INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { SortDirection } from '#core/records/sortDirection.ts';
import type { InvoiceSort } from '#core/services/invoices.ts';
import type { AddressKey } from '#ui/browse/addressKeys.ts';
import { readStoredFilter } from './filterStorage.ts';
import { type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';

const SORTS: readonly InvoiceSort[] = [
  'status',
  'invoice_id',
  'start_date',
  'end_date',
  'recipient',
  'profit',
  'total',
  'created_at',
];
const ORDERS: readonly SortDirection[] = ['asc', 'desc'];

/**
 * Whether this page has written the address, which then says all: what it lacks is as usual. A shorter one, such as a link
 * to the paid invoices, leaves the rest as the person had it last.
 */
const isWhole = (query: URLSearchParams) => query.has('sort') && query.has('order');

/** `unsaid` is the text of the value that an address need not name; null where it always names one. */
function filterKey<Name extends keyof InvoiceListFilters>(
  name: Name,
  fromText: (text: string) => InvoiceListFilters[Name],
  unsaid: string | null = String(USUAL_FILTERS[name]),
): AddressKey<InvoiceListFilters[Name]> {
  return {
    read([given], query) {
      const text = given ?? (isWhole(query) ? unsaid : readStoredFilter(name));
      return text === undefined || text === null ? USUAL_FILTERS[name] : fromText(text);
    },
    write: (value) => (String(value) === unsaid ? [] : [String(value)]),
  };
}

function oneOf<Value extends string>(values: readonly Value[], usual: Value) {
  return (text: string) => values.find((value) => value === text) ?? usual;
}

const toStatuses = (text: string) =>
  [...new Set(text.split(','))].flatMap((name) => ALL_INVOICE_STATUSES.filter((status) => status === name));

const toMonth = (text: string) => (/^([1-9]|1[0-2])$/.test(text) ? Number(text) : USUAL_FILTERS.month);

/** How the filters stand in the page's address, in this order. */
export const FILTER_KEYS = {
  tab: filterKey('tab', (text) => text || USUAL_FILTERS.tab),
  status: filterKey('status', toStatuses, ''),
  client: filterKey('client', String),
  sort: filterKey('sort', oneOf(SORTS, USUAL_FILTERS.sort), null),
  order: filterKey('order', oneOf(ORDERS, USUAL_FILTERS.order), null),
  view: filterKey('view', (text) => text || USUAL_FILTERS.view),
  search: filterKey('search', String),
  amount: filterKey('amount', String),
  compare: filterKey('compare', oneOf(['greater', 'less'], USUAL_FILTERS.compare)),
  active: filterKey('active', (text) => text !== 'false'),
  month: filterKey('month', toMonth),
} satisfies { readonly [Name in keyof InvoiceListFilters]: AddressKey<InvoiceListFilters[Name]> };
