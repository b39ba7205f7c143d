/*
 * Answers an owner's request for invoices: it takes the company's rows, keeps those that pass each
 * filter in use, sorts them and cuts out one page. Full records are built for that page only. The
 * years and the counts by status come from the rows before filtering. The lookups for projects and
 * recharged costs are made once per request and handed on, so that they aren't rebuilt for each
 * row.
 */
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { NO_AMOUNT, readAmount } from '#core/lib/money.ts';
import { ALL_INVOICE_STATUSES } from '#core/lib/payments.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { pageOf } from '../../rows.ts';
import { namedClients } from '../company/namedClients.ts';
import { rechargedCosts } from '../money/rechargedCosts.ts';
import { hasWords } from '../tasks/taskSearch.ts';
import { invoiceProfits } from './invoiceProfits.ts';
import { invoiceProjects } from './invoiceProjects.ts';
import { companyInvoices, invoiceRecord } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { invoiceYears, totalsByYear, yearOf } from './totalsByYear.ts';

/** The list of all invoices. */
export const invoiceList: Routes = {
  // An empty filter lets all pass. The counts are those of the whole company.
  'GET invoices': {
    for: 'owners',
    answer(call) {
      const { page, pageSize, sort, order } = call.sent;
      const own = companyInvoices(call);
      const projectsOf = invoiceProjects(call.records);
      const costOf = rechargedCosts(call.records);
      const filters = readFilters(call, projectsOf);
      const found = own.filter((row) => filters.every((passes) => passes(row)));
      // "7.9" gives 7; a size that is missing, 0 or unreadable gives 10.
      const size = Math.trunc(Number(pageSize)) || 10;
      // The request counts pages from 0 and pageOf from 1, so a sent "1" asks for page 2.
      const shown = pageOf(sortInvoices(found, sort, order, call), Number(page) + 1, size).rows;
      return {
        invoices: shown.map((row) => invoiceRecord(row, call, projectsOf, costOf)),
        totalInvoices: found.length,
        invoice_years: invoiceYears(own),
        ...Object.fromEntries(
          ALL_INVOICE_STATUSES.map((status) => [`${status}_invoice_count`, totalsByYear(own, status)]),
        ),
      };
    },
  },
};

type Filter = (row: InvoiceRow) => boolean;

/**
 * Pairs each filter with the value that turns it on and returns the filters in use. A bad amount
 * is refused here, before any row is looked at.
 */
function readFilters({ sent, records }: Call, projectsOf: ReturnType<typeof invoiceProjects>): Filter[] {
  const { tab, month, client, project, search } = sent;
  // One status, a list of them or none all become a list; empty entries drop out, so an empty
  // choice doesn't filter everything away.
  const statuses = [sent.status ?? []].flat().filter(Boolean);
  // There are three outcomes: undefined leaves the filter off, NaN is refused, and any number
  // filters, 0 included.
  const amount = readAmount(String(sent.amount ?? ''));
  if (Number.isNaN(amount)) throw invalid({ amount: [NO_AMOUNT] });
  /** By which an invoice is found: its number, its clients and its projects. */
  const wordsOf = (row: InvoiceRow) => {
    const clients = records.clients.filter(({ id }) => id === row.to_client_id || id === row.client_id);
    return [`#${row.invoice_id}`, ...[...clients, ...projectsOf(row)].map(({ name }) => name)].join(' ');
  };
  // All pairs are built even if their value is missing, so each must cope with that until the last
  // step drops it. Months compare as numbers: a date of "2025-07-03" matches both "7" and "07".
  const filters: readonly (readonly [isOn: unknown, Filter])[] = [
    [tab && tab !== 'all', (row) => yearOf(row) === Number(tab)],
    [Number(month), (row) => Number(row.date.slice(5, 7)) === Number(month)],
    [statuses.length, (row) => statuses.includes(row.status)],
    [client, isFor(String(client), records)],
    [project, (row) => projectsOf(row).some(({ id }) => id === project)],
    [search, (row) => hasWords(wordsOf(row), search)],
    [amount !== undefined, (row) => compares(invoiceAmount(row), amount!, sent.compare)],
  ];
  return filters.filter(([isOn]) => isOn).map(([, filter]) => filter);
}

/** A client's invoices: what it gets, and what bills its work. */
function isFor(client: string, records: Records): Filter {
  // Looked up once, outside the returned function, which runs for every row.
  const named = namedClients(client, records);
  return (row) => named.has(row.to_client_id) || named.has(row.client_id);
}

/**
 * Both bounds include the amount itself: 290 passes "less" with 290. Any other word, or none, asks
 * for the exact amount.
 */
function compares(billed: number, amount: number, compare: unknown): boolean {
  if (compare === 'greater') return billed >= amount;
  return compare === 'less' ? billed <= amount : billed === amount;
}

type Key = (row: InvoiceRow) => string | number | null;

/** What invoices are sorted by. */
const KEYS: Readonly<Record<string, (call: Call) => Key>> = {
  // Sorts by the place in the list of statuses, not by the alphabet.
  status: () => (row) => ALL_INVOICE_STATUSES.indexOf(row.status),
  // As text, "1000" would sort before "999".
  invoice_id: () => (row) => Number(row.invoice_id),
  start_date: () => (row) => row.start_date,
  end_date: () => (row) => row.end_date,
  // Lower case keeps capitals from sorting ahead of small letters. An invoice whose recipient
  // isn't found has a null key.
  recipient({ records }) {
    const names = new Map(records.clients.map(({ id, name }) => [id, name.toLowerCase()]));
    return (row) => names.get(row.to_client_id) ?? null;
  },
  profit: ({ records }) => invoiceProfits(records),
  total: () => invoiceAmount,
  created_at: () => (row) => row.created_at,
};

/** Invoices without what they are sorted by come last; of equal ones, the newest first. */
function sortInvoices(rows: readonly InvoiceRow[], sort: unknown, order: unknown, call: Call): InvoiceRow[] {
  // An unknown or missing column falls back to the creation time, and any order but "asc" is
  // descending.
  const keyOf = (KEYS[String(sort)] ?? KEYS.created_at!)(call);
  const sign = order === 'asc' ? 1 : -1;
  // Keys are worked out once per row up front, since a sort compares each row several times and
  // some keys, such as the profit, take work.
  return rows
    .map((row) => ({ row, key: keyOf(row) }))
    .sort((a, b) => {
      // Neither this nor the null check uses the sign, so ties and missing keys land in the same
      // place in both directions.
      if (a.key === b.key) return b.row.id - a.row.id;
      if (a.key === null || b.key === null) return a.key === null ? 1 : -1;
      return a.key < b.key ? -sign : sign;
    })
    .map(({ row }) => row);
}
