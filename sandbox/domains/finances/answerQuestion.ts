import { counted } from '#core/lib/counted.ts';
import { foldText } from '#core/lib/foldText.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { listed } from '#core/lib/listed.ts';
import { readDay } from '#core/lib/time.ts';
import type { Call } from '../../call.ts';
import { sumUp } from '../books/accounts.ts';
import { booksOf } from '../books/connectedBooks.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { visibleClients } from '../company/clients.ts';
import { companyToday } from '../contracts/contracts.ts';
import { dueDay, openInvoices, pastDue, sumOpen } from '../money/sums/openInvoices.ts';
import { readMonth } from '../money/sums/reportMonth.ts';
import { visibleProjects } from '../projects/projects.ts';
import { askedMonth } from './askedMonth.ts';
import { breakEven } from './breakEven.ts';
import { findNamed, wordsOf } from './findNamed.ts';
import { moneyFlow } from './moneyFlow.ts';
import { monthlyPnl } from './monthlyPnl.ts';

/** What a question is about. */
interface Asked {
  /** With the month and the client as the other answers are asked for them. */
  readonly call: Call;
  readonly client: ClientRow | undefined;
  /** "November 2026" */
  readonly month: string;
}

interface Topic {
  readonly words: RegExp;
  readonly answer: (asked: Asked) => string;
  /** Only how it stands today is known. */
  readonly isCurrent?: true;
}

/** The first whose words a question has. */
const TOPICS: readonly Topic[] = [
  {
    words: /(?<!\b(am|are|were) )\b(i|we) owed?\b|\b(worker|freelancer|subcontractor|team|staff)s?\b|\bpayroll\b/,
    answer: owedToPeople,
  },
  {
    words:
      /\bowe[ds]?\b|\boverdue\b|past due|outstanding|unpaid|open invoice|\bdebts?\b|(?<!\b(i|we) )\bpay(ing)?\b|\blate\b/,
    answer: owedByClients,
    isCurrent: true,
  },
  { words: /uninvoiced|unbilled|\bwait|not (yet )?(been )?(invoiced|billed)|to (invoice|bill)\b/, answer: waiting },
  { words: /overhead|break(ing)? even|recurring/, answer: overhead, isCurrent: true },
  { words: /\bcosts?\b|expenses?\b|\bspen[dt]|\b(i|we) (pay|paid)\b/, answer: costs },
  { words: /\bpaid\b|\bcollect|\breceived?\b|\bpayments?\b/, answer: collected },
  {
    words: /profit|\bloss\b|margin|revenue|income|invoiced?\b|billed|earn|\bma[dk]e\b|\bdoing\b|^how (was|did)\b/,
    answer: result,
  },
  { words: /\bcash\b|\bbank\b|\baccounts?\b|balance/, answer: cash, isCurrent: true },
];

const UNKNOWN =
  "I can't answer that. I can tell what clients owe you and what you owe your people, what a month cost and brought in, " +
  'what waits for an invoice, and what is in the bank. Name a month or a client, such as "What did we spend in October?"';
const ONLY_MONTHS = 'I know single months only, not a year, a quarter or several months.';
const ONLY_CLIENTS = 'I know clients, not single projects. Those stand under "Profitability".';

/** Answers a question by its words. "And in October?" is about what was asked before. */
export function answerQuestion(call: Call): string {
  const { question, history } = call.sent;
  const before = Array.isArray(history) ? (history as readonly { role?: unknown; content?: unknown }[]) : [];
  const present = companyToday(call).slice(0, 7);
  const read = (text: unknown) => readQuestion(String(text), present, call);
  const asked = [
    read(question),
    ...before
      .filter(({ role }) => role === 'user')
      .map(({ content }) => read(content))
      .reverse(),
  ];
  const last = asked.findIndex(({ topic }) => topic);
  const about = asked.slice(0, last + 1);
  const named = about.find(({ client, isOfProject }) => client || isOfProject);
  const time = (last < 0 ? asked : about).find(({ month }) => month)?.month;
  const topic = asked[last]?.topic;
  if (time === 'longer' && !topic?.isCurrent)
    return `${ONLY_MONTHS} Name a month, such as "What did we spend in October?"`;
  if (!topic) return UNKNOWN;
  if (named?.isOfProject) return ONLY_CLIENTS;

  const month = time && time !== 'longer' ? time : readMonth(call).month;
  const client = named?.client;
  const answer = topic.answer({
    call: { ...call, sent: { month, ...(client && { client_id: client.id }) } },
    client,
    month: readDay(`${month}-01`)!.format('MMMM YYYY'),
  });
  if (!topic.isCurrent || !time || time === present) return answer;
  return `${time === 'longer' ? `${ONLY_MONTHS} ` : ''}As of today: ${answer}`;
}

/** What a question says by itself. */
function readQuestion(question: string, present: string, call: Call) {
  const words = wordsOf(question);
  const client = findNamed(words, visibleClients(call));
  const project = findNamed(words, visibleProjects(call));
  const text = foldText((client?.rest ?? words).join(' '));
  return {
    client: client?.row,
    isOfProject: project?.isWhole === true && project.letters > (client?.letters ?? 0),
    topic: TOPICS.find((topic) => topic.words.test(text)),
    month: askedMonth(text, present),
  };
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
    const lines = open.map(
      ({ row, left }) =>
        `Invoice ${row.invoice_id}: ${formatMoney(left)}, due ${readDay(dueDay(row))!.format('MMM D, YYYY')}`,
    );
    return [sum, ...lines].join('\n');
  }
  const [most] = call.records.clients
    .map(({ id, name }) => ({ name, total: sumOpen(open.filter(({ row }) => row.to_client_id === id)) }))
    .sort((a, b) => b.total - a.total);
  const late = pastDue(call).map((debt) => `${debt.client.name} ${formatMoney(debt.total_owed)}`);
  return [
    sum,
    most?.total && `${most.name} owes the most, ${formatMoney(most.total)}.`,
    late.length > 0 ? `Past due: ${listed(late)}.` : 'None of it is past due.',
  ]
    .filter(Boolean)
    .join(' ');
}

function waiting({ call, client, month }: Asked): string {
  const { uninvoiced_timers } = monthlyPnl(call);
  const whose = client ? `for ${client.name} ` : '';
  return `Work ${whose}worth ${formatMoney(uninvoiced_timers?.total ?? 0)} from ${month} waits for an invoice.`;
}

function overhead({ call }: Asked): string {
  const { monthly_overhead, monthly_recurring_revenue, surplus, covered } = breakEven(call);
  const rest = formatMoney(Math.abs(surplus ?? 0));
  return (
    `Your overhead is ${formatMoney(monthly_overhead)} a month, and ${formatMoney(monthly_recurring_revenue)} recurs. ` +
    (covered ? `That covers it, with ${rest} left.` : `That leaves ${rest} to earn.`)
  );
}

function costs({ call, client, month }: Asked): string {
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
  return client ? `${sum} I can't tell how much of that came from ${client.name}.` : sum;
}

function result({ call, client, month }: Asked): string {
  const { revenue, invoice_count, costs: spent, net_profit } = monthlyPnl(call);
  const whose = client ? ` for ${client.name}` : '';
  const left = `${(net_profit ?? 0) < 0 ? 'a loss' : 'a profit'} of ${formatMoney(Math.abs(net_profit ?? 0))}`;
  return (
    `In ${month} you invoiced ${formatMoney(revenue)}${whose} on ${counted(invoice_count, 'invoice')}, ` +
    `and costs came to ${formatMoney(spent.total)}: ${left}.`
  );
}

function cash({ call }: Asked): string {
  const books = booksOf(call);
  if (!books?.balances_synced_at)
    return 'I know your accounts only once QuickBooks is connected and its balances are pulled.';
  const { cash_on_hand, credit_card_debt } = sumUp(
    books.accounts.filter(({ id }) => books.pulledAccounts.includes(id)),
  );
  return `You have ${formatMoney(cash_on_hand)} in the bank, and owe ${formatMoney(credit_card_debt)} on credit cards.`;
}
