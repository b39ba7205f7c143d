/*
 * Asks for the invoice list as an owner, with different filters, sort orders and pages, and
 * compares the numbers, totals and yearly counts that come back. One sandbox with a fixed clock
 * serves all tests here, so a test that changes something on the server has to put it back.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Invoice } from '#core/records/invoice.ts';
import { testClock } from '../../clock.ts';
import { clientId, KESTREL, projectId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeAll(async () => {
  server = await startSandbox({ clock: testClock('2026-11-10T12:00:00Z') });
  mara = await signIn(server, 1);
});
afterAll(() => server.close());

/**
 * A page of 50 holds all 12 demo invoices, so a test sees everything it matches unless it sends
 * its own page size, which overrides this one.
 */
const list = async (sent: Readonly<Record<string, string>>) => {
  const answer = await mara<{ invoices: Invoice[]; totalInvoices: number }>('GET invoices', {
    pageSize: '50',
    ...sent,
  });
  return { ...answer, numbers: answer.invoices.map(({ invoice_id }) => invoice_id) };
};

// A number as the expected value checks just the total; a list checks the invoices as well, in any
// order. Invoice 1004 is found both by its exact amount and by "at least" that amount, so the
// bounds are inclusive.
it.each([
  ['all', {}, 12],
  ['of one status', { 'status[]': 'open' }, ['1007', '1001']],
  ['of a client, with what another pays for', { client: clientId(3) }, ['1006']],
  ['of a client that has a company', { client: String(KESTREL), 'status[]': 'paid' }, ['1006', '1004']],
  ['of a project', { project: projectId(3) }, ['1005', '1011']],
  ['by number', { search: '#1009' }, ['1009']],
  ['by number without its sign', { search: ' 1009 ' }, ['1009']],
  ['by words of client and project, in any order', { search: 'press junip' }, ['1010']],
  ['of just an amount', { amount: '$1,548.50' }, ['1004']],
  ['of just an amount with its fee', { amount: '495.15' }, ['1009']],
  ['of at least an amount', { amount: '1548.5', compare: 'greater' }, ['1010', '1004', '1001']],
  ['of at most an amount', { amount: '290', compare: 'less' }, ['1006']],
])('lists invoices %s', async (_, sent, expected) => {
  const { numbers, totalInvoices } = await list(sent);
  expect(totalInvoices).toBe(typeof expected === 'number' ? expected : expected.length);
  if (typeof expected !== 'number') expect(numbers.toSorted()).toEqual(expected.toSorted());
});

it('sorts by each column, page by page', async () => {
  // Pages are counted from 0: the first request gets the two highest totals, and page 1 goes on
  // with the third. The fourth is left open.
  expect((await list({ sort: 'total', order: 'desc', pageSize: '2' })).numbers).toEqual(['1001', '1010']);
  const next = await list({ sort: 'total', order: 'desc', pageSize: '2', page: '1' });
  expect(next).toMatchObject({ numbers: ['1004', expect.anything()], totalInvoices: 12 });
  expect((await list({ sort: 'recipient', order: 'asc' })).numbers.slice(0, 2)).toEqual(['1011', '1005']);
});

it('counts each status by year, whatever the filters, and lists the invoices of a year', async () => {
  // The request filters by open invoices, yet the paid ones are still counted.
  expect(await mara('GET invoices', { 'status[]': 'open' })).toMatchObject({
    invoice_years: [{ year: 2026 }, { year: 2025 }],
    paid_invoice_count: [
      { year: 2026, count: 2, total_amount: 1838.5 },
      { year: 2025, count: 1, total_amount: 960 },
    ],
  });
  expect((await list({ tab: '2025', month: '12' })).numbers).toEqual(['1011']);
  expect((await list({ tab: '2025', month: '11' })).numbers).toEqual([]);
});

// "1,5" must be refused rather than taken for 1.5 or 15.
it.each([
  ['a member', 4, {}, 403],
  ['what is no amount', 1, { amount: '1,5' }, 422],
])('refuses %s', async (_, user, sent, http) => {
  expect(await (await signIn(server, user))('GET invoices', sent)).toMatchObject({ http });
});

it('shows an owner nothing of another company', async () => {
  // Remembered before the switch, because the owner's record names the other company afterwards.
  const mine = server.records.users.find(({ id }) => id === 1)!.current_company_id;
  await mara('POST set-current-company/102');
  expect(await list({})).toMatchObject({ numbers: [], invoice_years: [], open_invoice_count: [] });
  // The session is shared, so any test that runs later needs the first company back.
  await mara(`POST set-current-company/${mine}`);
});
