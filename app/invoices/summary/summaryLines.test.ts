/*
 * Checks which lines the summary has and in what order, using a few made-up clients. `client`
 * builds a record from short tables of year, count and amount, and `show` turns the lines into
 * strings, so that an expected order reads as a plain list. The first table of cases goes through
 * years and orders, the second through the figures of one client.
 */
import { expect, test } from 'vitest';
import type { ClientInvoices, YearTotal } from '#core/records/invoiceReport.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import type { ClientOrder } from './sortClients.ts';
import { summaryLines } from './summaryLines.ts';
import { type ChosenYear, yearFigures } from './yearFigures.ts';

/**
 * By year: `{ 2026: [2, 100.5] }` means two invoices in 2026 that come to 100.5 together.
 */
type Billed = Readonly<Record<number, readonly [count: number, amount: number]>>;

/** A client with what it has open, sent and paid by year. */
function client(
  name: string,
  payer: string | null,
  billed: Partial<Record<'open' | 'sent' | 'paid', Billed>>,
  profit = 0,
) {
  // Object keys are strings, so the year is made a number again; `yearFigures` compares it
  // strictly and would find nothing otherwise.
  const totals = (its: Billed = {}): YearTotal[] =>
    Object.entries(its).map(([year, [count, total_amount]]) => ({ year: Number(year), count, total_amount }));
  // One entry per status and year, whatever the count. Adler's three open invoices in two years
  // thus give two details.
  const years = Object.values(billed).flatMap((its) => Object.keys(its));
  // The id is the name in lower case, which is what `payer` refers to. The profit is the same for
  // 2026 and for all years; any other year has none.
  return {
    client: { id: name.toLowerCase(), name, color: null, billable_client_id: payer },
    summary: { open: totals(billed.open), sent: totals(billed.sent), paid: totals(billed.paid), voided: [] },
    details: years.map((year) => ({
      invoice_id: invoiceNumber(`${name} ${year}`),
      amount: 1,
      status: 'open',
      date: `${year}-05-01`,
    })),
    profits: { all: profit, 2026: profit },
  } satisfies ClientInvoices;
}

/**
 * Kite pays for Tern and Skua, and has nothing in 2025. Moth's payer is not in the list, so its
 * group can only be named by id. Zinc, Adler and Birch pay for themselves and come below the
 * groups.
 */
const CLIENTS = [
  client('Zinc', null, { open: { 2026: [1, 900] }, sent: { 2025: [1, 50] } }, 10),
  client('Tern', 'kite', { paid: { 2026: [1, 30] } }, -5),
  client('Adler', null, { open: { 2026: [2, 100.5], 2025: [1, 50] } }, 40),
  client('Kite', null, { sent: { 2026: [1, 1000] } }),
  client('Skua', 'kite', { sent: { 2025: [1, 70] } }, 20),
  client('Moth', 'gone', { paid: { 2025: [1, 5] } }),
  client('Birch', null, { paid: { 2026: [3, 700] } }),
];

/** Heads in brackets, clients that another one pays for behind an arrow. */
const show = (year: ChosenYear, order?: ClientOrder) =>
  summaryLines(CLIENTS, year, order).map((line) =>
    'wide' in line ? `[${String(line.wide)}]` : `${line.isPaidFor ? '↳' : ''}${line.name}`,
  );

/**
 * Begins every expected list for all years: groups go by name whatever the chosen order, which
 * sorts only the clients inside them and the others below.
 */
const GROUPS = ['[Client #gone]', '↳Moth', '[Kite]', 'Kite'];

// For most owed, Zinc has 900 + 50 = 950, Adler 150.5 and Birch 0, while under Kite Skua's 70 goes
// before Tern's 0. In 2025 Zinc and Adler both owe 50 and keep their order. In profit Tern's -5
// comes before Skua's 20, but Birch's 0 goes last.
test.each<[string, ChosenYear, ClientOrder | undefined, readonly string[]]>([
  ['as they come', 'all', undefined, [...GROUPS, '↳Tern', '↳Skua', 'Zinc', 'Adler', 'Birch']],
  [
    'of a year: each group keeps its head',
    2025,
    undefined,
    ['[Client #gone]', '↳Moth', '[Kite]', '↳Skua', 'Zinc', 'Adler'],
  ],
  ['by name', 'all', { choice: 'name' }, [...GROUPS, '↳Skua', '↳Tern', 'Adler', 'Birch', 'Zinc']],
  ['most owed', 'all', { choice: 'most_owed' }, [...GROUPS, '↳Skua', '↳Tern', 'Zinc', 'Adler', 'Birch']],
  [
    'most owed in a year',
    2025,
    { choice: 'most_owed' },
    ['[Client #gone]', '↳Moth', '[Kite]', '↳Skua', 'Zinc', 'Adler'],
  ],
  [
    'most open invoices',
    'all',
    { choice: 'most_open_invoices' },
    [...GROUPS, '↳Tern', '↳Skua', 'Adler', 'Zinc', 'Birch'],
  ],
  ['most profit', 'all', { choice: 'most_profit' }, [...GROUPS, '↳Skua', '↳Tern', 'Adler', 'Zinc', 'Birch']],
  ['most earned', 'all', { choice: 'most_earned' }, [...GROUPS, '↳Tern', '↳Skua', 'Birch', 'Zinc', 'Adler']],
  [
    'head "Client" down',
    'all',
    { head: 'name', direction: 'desc' },
    [...GROUPS, '↳Tern', '↳Skua', 'Zinc', 'Birch', 'Adler'],
  ],
  [
    'head "Open" down',
    'all',
    { head: 'open', direction: 'desc' },
    [...GROUPS, '↳Tern', '↳Skua', 'Zinc', 'Adler', 'Birch'],
  ],
  [
    'head "Open" up, without any last',
    'all',
    { head: 'open', direction: 'asc' },
    [...GROUPS, '↳Tern', '↳Skua', 'Adler', 'Zinc', 'Birch'],
  ],
  [
    'head "Profit" up, without any last',
    'all',
    { head: 'profit', direction: 'asc' },
    [...GROUPS, '↳Tern', '↳Skua', 'Zinc', 'Adler', 'Birch'],
  ],
])('clients %s', (_, year, order, expected) => {
  expect(show(year, order)).toEqual(expected);
});

// For all years 2 + 1 = 3 invoices and 100.5 + 50 = 150.5. The last number counts the details, one
// per year here. A year without invoices gives zeros, not undefined.
test.each<[ChosenYear, number, number, number]>([
  ['all', 3, 150.5, 2],
  [2026, 2, 100.5, 1],
  [2024, 0, 0, 0],
])('in %s Adler has %i open invoices for $%f', (year, count, amount, invoices) => {
  // Adler is taken by position, so a client put in before it would shift this test to another one.
  const figures = yearFigures(CLIENTS[2]!, year);
  expect([figures.open, figures.invoices.length]).toEqual([{ count, amount }, invoices]);
});
