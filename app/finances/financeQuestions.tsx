import {
  ChartNoAxesGantt,
  Gauge,
  HeartPulse,
  Hourglass,
  type LucideIcon,
  MessageCircleQuestionMark,
  Scale,
  ShieldAlert,
} from 'lucide-react';
import { now } from '#core/lib/time.ts';
import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import {
  getBreakEven,
  getClientHealth,
  getContractsAtRisk,
  getMoneyFlow,
  getMonthlyPnl,
  getMonthPace,
  getPastDue,
  getPipeline,
  getQuickBooksSnapshot,
  getSlippingClients,
  getUnansweredMessages,
  getUnbilledProjects,
  getWaitingOnClient,
} from '#core/services/finances.ts';
import { getAccountBalances } from '#core/services/quickBooks.ts';
import type { AnswerView } from './answerView.ts';
import { AccountBalancesAnswer } from './books/AccountBalancesAnswer.tsx';
import { type Books, QuickBooksAnswer } from './books/QuickBooksAnswer.tsx';
import { type Outcome, whyUnanswered } from './conversation/outcome.ts';
import { BreakEvenAnswer } from './months/BreakEvenAnswer.tsx';
import { MoneyFlowAnswer } from './months/MoneyFlowAnswer.tsx';
import { MonthlyPnlAnswer } from './months/MonthlyPnlAnswer.tsx';
import { ThisMonthAnswer } from './months/ThisMonthAnswer.tsx';
import { AtRiskAnswer } from './signals/AtRiskAnswer.tsx';
import { ClientHealthAnswer } from './signals/ClientHealthAnswer.tsx';
import { ClientMessagesAnswer } from './signals/ClientMessagesAnswer.tsx';
import { FreeTimeAnswer } from './signals/FreeTimeAnswer.tsx';
import { PastDueAnswer } from './signals/PastDueAnswer.tsx';
import { PipelineAnswer } from './signals/PipelineAnswer.tsx';
import { SlippingAnswer } from './signals/SlippingAnswer.tsx';
import { WaitingOnClientAnswer } from './signals/WaitingOnClientAnswer.tsx';

export interface FinanceQuestion {
  readonly label: string;
  readonly icon: LucideIcon;
  /** What its answer is about: the month that is chosen, or the present. */
  readonly period: 'month' | 'now';
  /** `month` is "YYYY-MM", or empty. */
  readonly ask: (month: string) => Promise<Outcome | undefined>;
}

/** The suggested questions, by the keys under which the server knows them, in the order of their buttons. */
export const FINANCE_QUESTIONS = {
  at_risk: ofNow("What's at risk?", ShieldAlert, getContractsAtRisk, AtRiskAnswer),
  this_month: ofMonth('How am I doing?', Gauge, getMonthPace, ThisMonthAnswer),
  break_even: ofMonth('Am I breaking even?', Scale, getBreakEven, BreakEvenAnswer),
  monthly_pnl: ofMonth("What's my monthly P&L?", Scale, getMonthlyPnl, MonthlyPnlAnswer),
  wheres_the_money: ofMonth("Where's the money?", Scale, getMoneyFlow, MoneyFlowAnswer),
  account_balances: ofNow(
    "What's in my accounts?",
    Scale,
    getAccountBalances,
    AccountBalancesAnswer,
    () => "Couldn't load account balances.",
  ),
  quickbooks_snapshot: ofNow(
    'What does QuickBooks show?',
    Scale,
    getBooks,
    QuickBooksAnswer,
    ({ message }) => `${message || "Couldn't load the QuickBooks snapshot right now."} Try again in a moment.`,
  ),
  past_due: ofNow('Who owes me money?', Scale, getPastDue, PastDueAnswer),
  client_health: ofNow('Which client needs attention?', HeartPulse, getClientHealth, ClientHealthAnswer),
  pipeline: ofNow('What pipeline is moving?', ChartNoAxesGantt, getPipeline, PipelineAnswer),
  slipping: ofMonth('Which clients are slipping?', Gauge, getSlippingClients, SlippingAnswer),
  free_time: ofMonth('Where am I working for free?', Hourglass, getUnbilledProjects, FreeTimeAnswer),
  waiting_on_client: ofNow("What's waiting on the client?", Hourglass, getWaitingOnClient, WaitingOnClientAnswer),
  client_messages_need_action: ofNow(
    'Which client messages need a reply?',
    MessageCircleQuestionMark,
    getUnansweredMessages,
    ClientMessagesAnswer,
  ),
} as const satisfies Record<string, FinanceQuestion>;

export type FinanceQuestionKey = keyof typeof FINANCE_QUESTIONS;

function ofMonth<Payload extends object>(
  label: string,
  icon: LucideIcon,
  send: (period: { readonly month: string }) => Promise<ServiceResult<Payload>>,
  View: AnswerView<ServiceSuccess<Payload>>,
): FinanceQuestion {
  const ask = async (month: string) => toOutcome(await send({ month }), View, month);
  return { label, icon, period: 'month', ask };
}

function ofNow<Payload extends object>(
  label: string,
  icon: LucideIcon,
  send: () => Promise<ServiceResult<Payload>>,
  View: AnswerView<ServiceSuccess<Payload>>,
  explain = whyUnanswered,
): FinanceQuestion {
  return { label, icon, period: 'now', ask: async () => toOutcome(await send(), View, null, explain) };
}

function toOutcome<Payload extends object>(
  answer: ServiceResult<Payload>,
  View: AnswerView<ServiceSuccess<Payload>>,
  initialMonth: string | null,
  explain = whyUnanswered,
): Outcome | undefined {
  if (!answer.success) return answer.signedOut ? undefined : { failure: explain(answer) };
  // Named by those that the server has worked out before.
  const { computed_at } = answer as { readonly computed_at?: string | null };
  return {
    figures: <View payload={answer} initialMonth={initialMonth} />,
    computedAt: computed_at || now().toISOString(),
  };
}

/** That there are no books to look into is an answer, too. */
async function getBooks(): Promise<ServiceResult<Books>> {
  const answer = await getQuickBooksSnapshot();
  return answer.connected === false ? { success: true, connected: false } : answer;
}
