import { NO_AMOUNT, readAmount } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { pageOf } from '../../rows.ts';
import { namedClients } from '../company/namedClients.ts';
import { hasWords } from '../tasks/taskSearch.ts';
import { invoiceProjects } from './invoiceProjects.ts';
import { companyInvoices, invoiceRecord } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { invoiceYears, STATUSES, totalsByYear, yearOf } from './totalsByYear.ts';

/** The list of all invoices. */
export const invoiceList: Routes = {
  // An empty filter lets all pass. The counts are those of the whole company.
  'GET invoices': {
    for: 'owners',
    answer(call) {
      const { page, pageSize, sort, order } = call.sent;
      const own = companyInvoices(call);
      const filters = readFilters(call);
      const found = own.filter((row) => filters.every((passes) => passes(row)));
      const sorted = sortInvoices(
        found.map((row) => invoiceRecord(row, call)),
        sort,
        order,
      );
      const size = Math.trunc(Number(pageSize)) || 10;
      return {
        invoices: pageOf(sorted, Number(page) + 1, size).rows,
        totalInvoices: found.length,
        invoice_years: invoiceYears(own),
        ...Object.fromEntries(STATUSES.map((status) => [`${status}_invoice_count`, totalsByYear(own, status)])),
      };
    },
  },
};

type Filter = (row: InvoiceRow) => boolean;

function readFilters({ sent, records }: Call): Filter[] {
  const { tab, month, client, project, search } = sent;
  const statuses = [sent.status ?? []].flat().filter(Boolean);
  const amount = readAmount(String(sent.amount ?? ''));
  if (Number.isNaN(amount)) throw invalid({ amount: [NO_AMOUNT] });
  const filters: readonly (readonly [isOn: unknown, Filter])[] = [
    [tab && tab !== 'all', (row) => yearOf(row) === Number(tab)],
    [Number(month), (row) => Number(row.date.slice(5, 7)) === Number(month)],
    [statuses.length, (row) => statuses.includes(row.status)],
    [client, isFor(String(client), records)],
    [project, (row) => invoiceProjects(row, records).some(({ id }) => id === project)],
    [search, (row) => hasWords(wordsOf(row, records), search)],
    [amount !== undefined, ({ total }) => compares(total, amount!, sent.compare)],
  ];
  return filters.filter(([isOn]) => isOn).map(([, filter]) => filter);
}

/** A client's invoices: what it gets, and what bills its work. */
function isFor(client: string, records: Records): Filter {
  const named = namedClients(client, records);
  return (row) => named.has(row.to_client_id) || named.has(row.client_id);
}

/** By which an invoice is found: its number, its clients and its projects. */
function wordsOf(row: InvoiceRow, records: Records): string {
  const clients = records.clients.filter(({ id }) => id === row.to_client_id || id === row.client_id);
  const named = [...clients, ...invoiceProjects(row, records)];
  return [`#${row.invoice_id}`, ...named.map(({ name }) => name)].join(' ');
}

function compares(total: number, amount: number, compare: unknown): boolean {
  if (compare === 'greater') return total >= amount;
  return compare === 'less' ? total <= amount : total === amount;
}

/** What invoices are sorted by. */
const KEYS: Readonly<Record<string, (invoice: Invoice) => string | number | null>> = {
  status: ({ status }) => STATUSES.indexOf(status),
  invoice_id: ({ invoice_id }) => Number(invoice_id),
  start_date: ({ start_date }) => start_date,
  end_date: ({ end_date }) => end_date,
  recipient: ({ client }) => client?.name.toLowerCase() ?? null,
  profit: ({ total, user_payable }) => (total ?? 0) - (user_payable ?? 0),
  total: ({ total }) => total,
  created_at: ({ created_at }) => created_at,
};

/** Invoices without what they are sorted by come last; of equal ones, the newest first. */
function sortInvoices(invoices: readonly Invoice[], sort: unknown, order: unknown): Invoice[] {
  const key = KEYS[String(sort)] ?? KEYS.created_at!;
  const sign = order === 'asc' ? 1 : -1;
  return invoices.toSorted((a, b) => {
    const [one, other] = [key(a), key(b)];
    if (one === other) return b.id - a.id;
    if (one === null || other === null) return one === null ? 1 : -1;
    return one < other ? -sign : sign;
  });
}
