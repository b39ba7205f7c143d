/*
 * Answers a question about money by matching words, then puts existing sums into a sentence.
 * answerQuestion looks through the question and the user's earlier ones, newest first, for a
 * topic, a client and a month. It passes them on in a copy of the call whose `sent` holds just
 * that month and client, so the finance sums read them as they would from a request. The topic's
 * function then words the figures, while a question without a topic gets a fixed reply.
 */
import { counted } from '#core/lib/counted.ts';
import { foldText } from '#core/lib/foldText.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { listed } from '#core/lib/listed.ts';
import { readDay } from '#core/lib/time.ts';
import { addMonths } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { sumUp } from '../books/accounts.ts';
import { booksOf } from '../books/connectedBooks.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { visibleClients } from '../company/clients.ts';
import { companyToday } from '../contracts/contracts.ts';
import { dueDay, openInvoices, pastDue, sumOpen } from '../money/sums/openInvoices.ts';
import { readMonth } from '../money/sums/reportMonth.ts';
import { breakEven } from './breakEven.ts';
import { moneyFlow } from './moneyFlow.ts';
import { monthlyPnl } from './monthlyPnl.ts';

/** What a question is about. */
interface Asked {
  /** With the month and the client as the other answers are asked for them. */
  readonly call: Call;
  /**
   * Undefined when no client is named; the answer is then about all of them.
   */
  readonly client: ClientRow | undefined;
  /** "November 2026" */
  readonly month: string;
}

interface Topic {
  /**
   * Lower case without the i flag, so it has to be tested on folded text. Order in the list
   * matters: "what do i owe my team" also fits the pattern for clients' debts, and "uninvoiced"
   * also fits the one for results, so the narrower topics stand first.
   */
  readonly words: RegExp;
  readonly answer: (asked: Asked) => string;
}

/** The first whose words a question has. */
const TOPICS: readonly Topic[] = [
  { words: /\b(i|we) owe\b|\b(worker|freelancer|subcontractor|team|staff)s?\b|\bpayroll\b/, answer: owedToPeople },
  { words: /\bowes?\b|\boverdue\b|past due|outstanding|unpaid|open invoice|\bdebts?\b|\bpay\b/, answer: owedByClients },
  { words: /uninvoiced|unbilled|\bwait|not (yet )?(been )?(invoiced|billed)|to (invoice|bill)\b/, answer: waiting },
  { words: /overhead|break(ing)? even|recurring/, answer: overhead },
  { words: /\bcosts?\b|expenses?\b|\bspen[dt]/, answer: costs },
  { words: /\bpaid\b|\bcollect|\breceived?\b|\bpayments?\b/, answer: collected },
  { words: /profit|\bloss\b|margin|revenue|income|invoiced?\b|billed|earn|\bmade\b|\bdoing\b/, answer: result },
  { words: /\bcash\b|\bbank\b|\baccounts?\b|balance/, answer: cash },
];

const UNKNOWN =
  "I can't answer that. I can tell what clients owe you and what you owe your people, what a month cost and brought in, " +
  'what waits for an invoice, and what is in the bank. Name a month or a client, such as "What did we spend in October?"';

const ONLY_MONTHS =
  'I know single months only, not a year or a quarter. Name a month, such as "What did we spend in October?"';

/**
 * In calendar order, because monthIn takes the number of a month from its position.
 */
const MONTHS = 'january february march april may june july august september october november december'.split(' ');

/** Answers a question by its words. "And in October?" is about what was asked before. */
export function answerQuestion(call: Call): string {
  const { question, history } = call.sent;
  const before = Array.isArray(history) ? (history as readonly { role?: unknown; content?: unknown }[]) : [];
  // The question comes first, then the user's earlier ones from newest to oldest. The assistant's
  // replies are left out, or the words of an answer could set the topic of the next one.
  const texts = [
    question,
    ...before
      .filter(({ role }) => role === 'user')
      .map(({ content }) => content)
      .reverse(),
  ].map((text) => foldText(String(text)));
  const topicOf = (text: string) => TOPICS.find(({ words }) => words.test(text));
  const last = texts.findIndex(topicOf);
  // Without a topic only the question itself is checked for a year or a quarter, not the older
  // ones.
  if (last < 0) return monthIn(texts[0]!, call) === 'longer' ? ONLY_MONTHS : UNKNOWN;
  // Nothing older than the text that gave the topic counts. With "And in November?" after "What
  // did Kestrel cost in October?", the topic and the client come from the older text and the month
  // from the newer.
  const about = texts.slice(0, last + 1);

  const client = firstOf(about, (text) => clientIn(text, call));
  // "longer" is a find like any other and ends the search, so "this year" does not fall back to a
  // month from an older question. The month of the request counts only when no text names one.
  const month = firstOf(about, (text) => monthIn(text, call)) ?? readMonth(call).month;
  if (month === 'longer') return ONLY_MONTHS;
  // `sent` is replaced, not extended, so the question and its history do not reach the sums.
  return topicOf(texts[last]!)!.answer({
    call: { ...call, sent: { month, ...(client && { client_id: client.id }) } },
    client,
    month: readDay(`${month}-01`)!.format('MMMM YYYY'),
  });
}

function firstOf<Found>(texts: readonly string[], find: (text: string) => Found | undefined): Found | undefined {
  for (const text of texts) {
    const found = find(text);
    if (found !== undefined) return found;
  }
  return undefined;
}

/** By the whole name, else by its first word: "Kestrel". An article names nobody. */
function clientIn(text: string, call: Call): ClientRow | undefined {
  const wordsOf = (words: string): readonly string[] => words.match(/[\p{L}\d]+/gu) ?? [];
  const words = wordsOf(text);
  const clients = visibleClients(call).map((row) => ({ row, name: foldText(row.name).replace(/^(an?|the) /, '') }));
  // A whole name found for any client goes before a first word. "costs of kestrel in nov" has no
  // "kestrel outdoors", but its words include "kestrel". The blank stands in for a name without
  // letters or digits and equals no word, so such a name is not matched by its first word.
  const named =
    clients.find(({ name }) => text.includes(name)) ??
    clients.find(({ name }) => words.includes(wordsOf(name)[0] ?? ' '));
  return named?.row;
}

/** A month without a year is the last one of that name. "longer" for a year or a quarter. */
function monthIn(text: string, call: Call): string | undefined {
  // Tested before the names of months, so a text with "year" or "q3" gives "longer" even if it
  // names a month too.
  if (/\b(years?|quarters?|q[1-4])\b/.test(text)) return 'longer';
  const present = companyToday(call).slice(0, 7);
  if (/\bthis month\b/.test(text)) return present;
  if (/\blast month\b/.test(text)) return addMonths(present, -1);
  const [, written] = /\b(\d{4}-(?:0[1-9]|1[0-2]))\b/.exec(text) ?? [];
  if (written) return written;
  // "May I spend more?" names no month.
  const names = MONTHS.map((name) => (name === 'may' ? '(?<=in )may|may(?= \\d)' : `${name}|${name.slice(0, 3)}`)).join(
    '|',
  );
  const [, name, year] = new RegExp(`\\b(${names})\\b(?: (\\d{4}))?`).exec(text) ?? [];
  // A year counts as "longer" only without a month: "in 2026" does, "october 2026" does not.
  if (!name) return /\b20\d\d\b/.test(text) ? 'longer' : undefined;
  // Full and short names both fit startsWith: "nov" is found at index 10 and becomes "11".
  const number = String(MONTHS.findIndex((month) => month.startsWith(name)) + 1).padStart(2, '0');
  if (year) return `${year}-${number}`;
  const thisYear = `${present.slice(0, 4)}-${number}`;
  // Padded "YYYY-MM" strings sort by time. In March 2026 "october" would be 2026-10, which is
  // still to come, so it becomes 2025-10; the present month itself stays.
  return thisYear <= present ? thisYear : addMonths(thisYear, -12);
}

function owedToPeople({ call, month }: Asked): string {
  const { worker_unpaid_all_time: all, worker_unpaid_period: own } = moneyFlow(call);
  return `You owe your people ${formatMoney(all)} for their time, ${formatMoney(own)} of it for ${month}.`;
}

function owedByClients({ call, client }: Asked): string {
  const open = openInvoices(call).filter(({ row }) => !client || row.to_client_id === client.id);
  const who = client?.name ?? 'Your clients';
  if (open.length === 0) return `${who} ${client ? 'owes' : 'owe'} you nothing.`;
  const sum = `${who} ${client ? 'owes' : 'owe'} you ${formatMoney(sumOpen(open))} on ${counted(open.length, 'open invoice')}.`;
  if (client) {
    // One client's answer lists each open invoice with what is left on it, and returns before the
    // summary of past-due debts by client.
    const lines = open.map(
      ({ row, left }) =>
        `Invoice ${row.invoice_id}: ${formatMoney(left)}, due ${readDay(dueDay(row))!.format('MMM D, YYYY')}`,
    );
    return [sum, ...lines].join('\n');
  }
  const late = pastDue(call).map((debt) => `${debt.client.name} ${formatMoney(debt.total_owed)}`);
  return `${sum} ${late.length > 0 ? `Past due: ${listed(late)}.` : 'None of it is past due.'}`;
}

function waiting({ call, client, month }: Asked): string {
  const { uninvoiced_timers } = monthlyPnl(call);
  const whose = client ? `for ${client.name} ` : '';
  return `Work ${whose}worth ${formatMoney(uninvoiced_timers?.total ?? 0)} from ${month} waits for an invoice.`;
}

function overhead({ call }: Asked): string {
  // The surplus is negative when the overhead is not covered. The sentence says so in words, so
  // the amount is shown without its sign.
  const { monthly_overhead, monthly_recurring_revenue, surplus, covered } = breakEven(call);
  const rest = formatMoney(Math.abs(surplus ?? 0));
  return (
    `Your overhead is ${formatMoney(monthly_overhead)} a month, and ${formatMoney(monthly_recurring_revenue)} recurs. ` +
    (covered ? `That covers it, with ${rest} left.` : `That leaves ${rest} to earn.`)
  );
}

function costs({ call, client, month }: Asked): string {
  // Taking `total` out leaves only the kinds of cost, which are listed below without those that
  // are zero.
  const { total, ...byKind } = monthlyPnl(call).costs;
  const whose = client ? ` for ${client.name}` : '';
  if (!total) return `No costs${whose} in ${month}.`;
  const kinds = Object.entries(byKind)
    .filter(([, amount]) => amount)
    .map(([kind, amount]) => `${kind.replace('_', '-')} ${formatMoney(amount)}`);
  return `Costs${whose} in ${month} came to ${formatMoney(total)}: ${listed(kinds)}.`;
}

function collected({ call, client, month }: Asked): string {
  const sum = `Clients paid you ${formatMoney(moneyFlow(call).collected)} in ${month}.`;
  // The collected sum is not split by client, so the answer says so rather than let the total pass
  // for the client's.
  return client ? `${sum} I can't tell how much of that came from ${client.name}.` : sum;
}

function result({ call, client, month }: Asked): string {
  const { revenue, invoice_count, costs: spent, net_profit } = monthlyPnl(call);
  const whose = client ? ` for ${client.name}` : '';
  // The word carries the sign, hence the absolute amount; zero reads as a profit.
  const left = `${(net_profit ?? 0) < 0 ? 'a loss' : 'a profit'} of ${formatMoney(Math.abs(net_profit ?? 0))}`;
  return (
    `In ${month} you invoiced ${formatMoney(revenue)}${whose} on ${counted(invoice_count, 'invoice')}, ` +
    `and costs came to ${formatMoney(spent.total)}: ${left}.`
  );
}

function cash({ call }: Asked): string {
  const books = booksOf(call);
  // One check covers both a company without books and books whose balances were not pulled yet.
  if (!books?.balances_synced_at)
    return 'I know your accounts only once QuickBooks is connected and its balances are pulled.';
  // Only accounts listed in `pulledAccounts` are summed.
  const { cash_on_hand, credit_card_debt } = sumUp(
    books.accounts.filter(({ id }) => books.pulledAccounts.includes(id)),
  );
  return `You have ${formatMoney(cash_on_hand)} in the bank, and owe ${formatMoney(credit_card_debt)} on credit cards.`;
}
