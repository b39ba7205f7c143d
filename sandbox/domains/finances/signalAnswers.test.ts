/*
 * Checks the finance answers that point at trouble, such as risky contracts, shrinking clients and
 * unanswered messages. The tests edit the lists in server.records and ask again, so each starts
 * with its own sandbox. Their dates fit a clock fixed at noon UTC on 5 August 2026 and have to
 * move with it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { FinanceAnswers } from '#core/records/finances.ts';
import { testClock } from '../../clock.ts';
import { clientId, taskId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

it('names contracts that are late, were never billed, or keep an old rate', async () => {
  const { contracts, billedContracts } = server.records;
  const risks = async () => {
    const { rows } = await mara<FinanceAnswers['at_risk']>('GET finances/at-risk');
    return rows.map(({ contract, risks: its }) => [contract.id, ...its.map(({ type }) => type)]);
  };
  expect(await risks()).toEqual([[4, 'delivery_overdue', 'milestone_closed_no_invoice']]);
  // Billing contract 4 clears both of its risks. Contract 2 then takes its place, with a rate that
  // began exactly a year before the fixed clock.
  billedContracts.push({ ...billedContracts[0]!, id: 90, contract_id: 4 });
  const hourly = contracts.find(({ id }) => id === 2)!;
  change(contracts, hourly, { rates: [{ ...hourly.rates[0]!, start_date: '2025-08-05' }] });
  expect(await risks()).toEqual([[2, 'stale_rate']]);
});

it('tells which clients bring in less than before, as of the month that was asked for', async () => {
  const { invoices } = server.records;
  const row = invoices.find(({ invoice_id }) => String(invoice_id) === '1001')!;
  const billed = (client: number, date: string, total: number) => ({
    ...row,
    client_id: clientId(client),
    date,
    total,
  });
  // The rows fall into two spans of three months: June is in the recent one, March and April in
  // the former. Client 1 loses 25%, which isn't over the limit, client 2 loses 300 of 1000 and
  // client 9 all of its 400.
  invoices.length = 0;
  invoices.push(
    billed(1, '2026-04-02', 1000),
    billed(1, '2026-06-02', 750), // a quarter less is still as usual
    billed(2, '2026-04-02', 1000),
    billed(2, '2026-06-02', 700),
    billed(9, '2026-03-02', 400),
  );
  const slipping = async (month?: string) => {
    const { rows } = await mara<FinanceAnswers['slipping']>('GET finances/clients-slipping', month ? { month } : {});
    return rows.map(({ client, dormant }) => [client.name, dormant]);
  };
  // The larger loss comes first, 400 before 300. Only a client with nothing billed lately is
  // dormant.
  expect(await slipping()).toEqual([
    ['Harbour Lane Hotel', true],
    ['Birch & Co', false],
  ]);
  // As of April, the March and April invoices are the recent ones and nothing precedes them, so
  // nobody can slip.
  expect(await slipping('2026-04')).toEqual([]);
});

it("a client's question waits until somebody replies, or two weeks have passed", async () => {
  const { messages } = server.records;
  const waiting = async () => {
    const answer = await mara<FinanceAnswers['client_messages_need_action']>(
      'GET finances/client-messages-need-action',
    );
    return answer.rows.map(({ snippet }) => snippet);
  };
  // Has to be the same instant as the server's clock, or the hours below are off.
  const now = Date.parse('2026-08-05T12:00:00Z');
  const last = messages.find(({ id, company_user_id }) => company_user_id === who.sam && id)!;
  const said = (id: string, message: string, hours: number, from: number = who.sam) => ({
    ...last,
    id,
    message,
    chat_type: 'task' as const,
    chat_id: taskId(3),
    company_user_id: from,
    timestamp: now - hours * 3_600_000,
  });
  messages.length = 0;
  // The thanks asks for nothing; the request counts though it has no question mark, and its
  // paragraph tags are gone from the snippet.
  messages.push(said('1', 'Thanks', 5), said('2', '<p>Could you send the logo</p>', 3));
  expect(await waiting()).toEqual(['Could you send the logo']);
  messages.push(said('3', 'Here it is', 1, who.mara));
  expect(await waiting()).toEqual([]);
  messages.length = 0;
  // Exactly 14 days old is already too old.
  messages.push(said('4', 'Is it done?', 14 * 24));
  expect(await waiting()).toEqual([]);
});

it('only owners ask, and a company without data has answers, too', async () => {
  const aboutClients = ['client-health', 'clients-slipping', 'past-due', 'pipeline'];
  const aboutWork = ['at-risk', 'working-for-free', 'waiting-on-client', 'client-messages-need-action'];
  const questions = [...aboutClients, ...aboutWork];
  const tomas = await signIn(server, 4);
  for (const question of questions) {
    expect(await tomas(`GET finances/${question}`)).toMatchObject({ http: 403 });
  }
  const { records } = server;
  for (const list of [records.clients, records.contracts, records.invoices, records.timers, records.messages]) {
    list.length = 0;
  }
  for (const question of questions) expect(await mara(`GET finances/${question}`)).toMatchObject({ success: true });
});
