/*
 * Asks the finance assistant questions through its route, in a sandbox started anew for each test.
 * Most expected amounts are fetched from the finance routes themselves, so the tests hold the
 * assistant to the same figures as those routes instead of to fixed sums. The snapshot is checked
 * against fixed figures, and feedback against the stored records.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { formatMoney } from '#core/lib/formatMoney.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import { testClock } from '../../clock.ts';
import { clientId, SECOND_COMPANY } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  // The clock stands in December 2026, so "last month" and "Nov" both mean 2026-11, the month
  // whose figures are fetched for comparison.
  server = await startSandbox({ clock: testClock('2026-12-03T12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * `sent` adds other fields to the question, such as a month or the history.
 */
const say = async (question: string, sent: object = {}) =>
  (await mara<{ answer: string }>('POST finances/ask', { question, ...sent })).answer;

it('answers with the figures that the suggested questions have', async () => {
  const pnl = (sent: Record<string, string>) => mara<FinanceAnswers['monthly_pnl']>('GET finances/monthly-pnl', sent);
  const november = await pnl({ month: '2026-11' });
  const kestrel = await pnl({ month: '2026-11', client_id: clientId(1) });
  const flow = await mara<FinanceAnswers['wheres_the_money']>('GET finances/wheres-the-money', { month: '2026-11' });
  const { rows } = await mara<FinanceAnswers['past_due']>('GET finances/past-due');

  expect(await say('Who owes me money?')).toContain(
    `you ${formatMoney(flow.outstanding)} on ${flow.outstanding_count} `,
  );
  expect(await say('Who is past due?')).toContain(`${rows[0]!.client.name} ${formatMoney(rows[0]!.total_owed)}`);
  expect(await say('What do I owe my team?')).toContain(formatMoney(flow.worker_unpaid_all_time));
  // Given a string, toMatch looks for it as plain text, so the signs in a formatted amount have no
  // special meaning.
  expect(await say('What did we spend last month?')).toMatch(
    `in November 2026 came to ${formatMoney(november.costs.total)}`,
  );
  // The question names no month, so the one sent along applies. The answer says profit or loss in
  // words, hence the absolute amount.
  expect(await say('Did we make a profit?', { month: '2026-11' })).toContain(
    formatMoney(Math.abs(november.net_profit!)),
  );
  // Covers a client named by the first word alone and a month by its short name.
  expect(await say('Costs of Kestrel in Nov?')).toContain(
    `for Kestrel Outdoors in November 2026 came to ${formatMoney(kestrel.costs.total)}`,
  );
  expect(await say('What waits for an invoice?', { month: '2026-11' })).toContain(
    formatMoney(november.uninvoiced_timers!.total),
  );
  const history = [
    { role: 'user', content: 'What did Kestrel cost in October?' },
    { role: 'assistant', content: 'Nothing.' },
  ];
  // The topic and the client come from the history, the month from the new question, so the sum
  // has to be Kestrel's for November.
  expect(await say('And in November?', { history })).toContain(`${formatMoney(kestrel.costs.total)}: `);
  expect(await say('Will it rain?')).toMatch("I can't answer that.");
});

it.each([
  ['Who owes me the most?', 'Your clients owe you'],
  ["Is the Boathouse's invoice overdue?", 'The Boathouse owes'],
  ['What did we earn this year?', 'I know single months only'],
  ['How did Q3 go?', 'I know single months only'],
  ['What did we spend in 2026?', 'I know single months only'],
  ['What did we spend in October 2026?', 'October 2026'],
])('is asked "%s"', async (question, answer) => {
  const { clients } = server.records;
  // The question drops the article and adds a possessive, yet has to find this client; the answer
  // gives the name in full.
  clients.push({ ...clients[0]!, id: clientId(100), name: 'The Boathouse' });
  expect(await say(question)).toMatch(answer);
});

it('keeps what people wanted to know', async () => {
  const missed = { question_key: 'at_risk', question_text: "What's at risk?", note: ' Which project? ' };
  await mara('POST finances/answer-feedback', missed);
  // The note is kept without the blanks around it.
  expect(server.records.answerFeedback).toMatchObject([{ ...missed, note: 'Which project?' }]);
  // A note alone is refused, because the route needs the key and the text of the question.
  expect(await mara('POST finances/answer-feedback', { note: 'x' })).toMatchObject({ http: 422 });
});

it('shows what the books say, or that there are none', async () => {
  const snapshot = () => mara<FinanceAnswers['quickbooks_snapshot']>('GET finances/quickbooks-snapshot');
  expect(await snapshot()).toMatchObject({
    connected: true,
    cash_position: 27_920.75,
    receivables_total: 4315,
    pnl: { month: { income: 0, expenses: 36.5, net_income: -36.5 } },
  });
  const { quickbooks, users } = server.records;
  // Clearing this one field is enough to count as not connected, and that is a normal answer with
  // status 200, not an error.
  change(quickbooks, quickbooks[0]!, { connected_at: null });
  expect(await snapshot()).toMatchObject({ http: 200, connected: false });
  // Moves the signed-in user to another company; the same session then has to see that company's
  // books and debts.
  change(
    users,
    users.find(({ id }) => id === 1)!,
    { current_company_id: SECOND_COMPANY },
  );
  expect(await snapshot()).toMatchObject({ http: 200, connected: false });
  expect(await say('Who owes me money?')).toBe('Your clients owe you nothing.');
  // These routes are for owners, and user 4 is turned away with 403.
  expect(await (await signIn(server, 4))('POST finances/ask', { question: 'Profit?' })).toMatchObject({ http: 403 });
});
