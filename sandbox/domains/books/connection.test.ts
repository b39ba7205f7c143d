/*
 * Tests the connection to QuickBooks through the sandbox's own routes: connecting, account
 * mappings, balances, pushing an expense and a connection that ran out. Each test gets a fresh
 * server and a signed-in owner, while the clock is shared by them all. Some tests change the books
 * in the server's records directly, to set up what no route here does.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '../../clock.ts';
import { SECOND_COMPANY } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

/**
 * The time is fixed, so that tests can expect exact timestamps.
 */
const clock = testClock('2026-12-03T10:00:00Z');
let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

it('connects a company without books on a press, once, and gives it books of its own', async () => {
  await mara(`POST set-current-company/${SECOND_COMPANY}`);
  expect(await mara('GET quickbooks/status')).toMatchObject({ connected: false, realm_id: null });
  const { auth_url } = await mara<{ auth_url: string }>('POST quickbooks/connect');
  expect(await (await fetch(auth_url)).text()).toContain('Fjord &amp; Fern');
  expect(await mara('GET quickbooks/status')).toMatchObject({ connected: false });
  // Opening the page has connected nothing yet: that takes a POST to the same address. The second
  // one gets 404, because the token is used up.
  const press = () => fetch(auth_url, { method: 'POST' });
  expect(await (await press()).text()).toContain('You can close this window');
  expect(await mara('GET quickbooks/status')).toMatchObject({ connected: true, connected_at: '2026-12-03 10:00:00' });
  expect((await press()).status).toBe(404);
  expect(server.records.quickbooks.map((books) => books.realm_id)).toEqual(['9130350011842207', '9130350011842102']);
});

it('saves the accounts of kinds, also one that was closed since, and no other', async () => {
  const [books] = server.records.quickbooks;
  // Account 70 leaves the books while the mapping for overhead still names it. It can then be
  // saved again for overhead, but not for labor, which never had it.
  change(server.records.quickbooks, books!, { accounts: books!.accounts.filter(({ id }) => id !== '70') });
  const save = (mappings: object) => mara('PUT quickbooks/expense-mappings', { mappings });
  const overhead = { id: '70', name: 'Operating expenses' };
  // Labor was sent with an id alone: its name comes from the books.
  expect(await save({ overhead, labor: { id: '71' } })).toMatchObject({
    mappings: { overhead, labor: { id: '71', name: 'Software' } },
  });
  for (const refused of [{ labor: overhead }, { transfer: { id: '71' } }]) {
    expect(await save(refused)).toMatchObject({ http: 422 });
  }
  expect(await mara('GET quickbooks/expense-mappings')).toMatchObject({ mappings: { overhead } });
});

it('pulls the balances of accounts that hold money or debts, and adds them up', async () => {
  const [books] = server.records.quickbooks;
  // With one account marked as pulled, the sync has to count that one as updated and the other
  // four as created.
  change(server.records.quickbooks, books!, { pulledAccounts: ['35'] });
  expect(await mara('POST quickbooks/account-balances/sync')).toMatchObject({
    counts: { total: 5, created: 4, updated: 1 },
  });
  // Cash is 18,420.75 + 9,500 = 27,920.75, and less the card's 1,286.40 that leaves 26,634.35.
  // Receivables and payables have groups but don't count in the summary.
  expect(await mara('GET quickbooks/account-balances')).toMatchObject({
    last_synced_at: '2026-12-03 10:00:00',
    summary: { cash_on_hand: 27_920.75, credit_card_debt: 1286.4, net_liquid: 26_634.35 },
    groups: [
      { account_type: 'Bank', subtotal: 27_920.75 },
      { account_type: 'Credit Card', subtotal: 1286.4 },
      { account_type: 'Accounts Receivable', subtotal: 4315 },
      { account_type: 'Accounts Payable', subtotal: 620 },
    ],
  });
});

it.each([
  [2, /^Pushed to QB as "Subcontractors"\.$/, { account_id: '74', customer_id: 'C-12' }],
  [4, /No QuickBooks account is chosen for "pass through"/, undefined],
  [7, /Set a kind/, undefined],
  [12, /did not come from QuickBooks/, undefined],
])('pushes expense %i, or says what is missing', async (id, message, pushed) => {
  expect(await mara(`POST expenses/${id}/push-to-quickbooks`)).toMatchObject({
    message: expect.stringMatching(message),
  });
  // A refused push must leave nothing behind. For expense 2, account 74 is the one mapped to
  // labor, and C-12 is linked to the first client.
  expect(server.records.quickbooks[0]!.pushed).toEqual(pushed ? [expect.objectContaining(pushed)] : []);
});

it('says that QuickBooks ended a connection that nobody used', async () => {
  // The demo books were connected 88 days ago and synced 2 days ago. After 120 more days both lie
  // beyond the limit of 100; one recent date would be enough to keep the connection.
  clock.pass(120 * 86_400);
  const later = await signIn(server, 1);
  expect(await later('GET quickbooks/accounts')).toMatchObject({ success: false, needs_reconnect: true });
  // The other tests share this clock, so it goes back.
  clock.set('2026-12-03T10:00:00Z');
});
