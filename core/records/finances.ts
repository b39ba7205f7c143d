import type { Expense, ExpenseKind } from './expense.ts';
import type {
  ClientHealth,
  Debtor,
  Flagged,
  Pipeline,
  RiskyContract,
  SlippingClient,
  UnansweredMessage,
  UnbilledProject,
  WaitingOnClient,
} from './financeSignals.ts';
import { amount, answer, list, maybe, neededNumber, record } from './record.ts';

/**
 * What the questions about the company's finances answer. Figures are dollars unless told. A `signal` is a sentence that
 * the server wrote, and may name amounts.
 */
export interface FinanceAnswers {
  readonly at_risk: Flagged<RiskyContract>;
  readonly this_month: MonthPace;
  readonly break_even: BreakEven;
  readonly monthly_pnl: MonthlyPnl;
  readonly wheres_the_money: MoneyFlow;
  readonly quickbooks_snapshot: QuickBooksSnapshot;
  readonly past_due: Flagged<Debtor>;
  readonly client_health: Flagged<ClientHealth>;
  readonly pipeline: Pipeline;
  readonly slipping: Flagged<SlippingClient>;
  readonly free_time: Flagged<UnbilledProject>;
  readonly waiting_on_client: Flagged<WaitingOnClient>;
  readonly client_messages_need_action: Flagged<UnansweredMessage>;
}

/** What was billed in a month, which the server names. */
export interface BilledMonth {
  readonly label: string;
  readonly total: number | null;
  readonly invoice_count: number;
}

export interface MonthPace {
  readonly this_month: BilledMonth & { readonly days_elapsed: number; readonly days_in_month: number };
  readonly last_month: BilledMonth;
  /** The same month of the year before. */
  readonly last_year?: BilledMonth | null;
  /** Percentages; none when the other month had no revenue. */
  readonly pace: {
    readonly projected_this_month: number | null;
    readonly vs_last_pct: number | null;
    readonly vs_last_year_pct: number | null;
  };
}

export interface BreakEven {
  readonly monthly_overhead: number | null;
  readonly monthly_recurring_revenue: number | null;
  readonly surplus: number | null;
  readonly covered: boolean;
  /** Over which the overhead is averaged. */
  readonly window_days: number;
}

/** "YYYY-MM", with its first and last day. */
export interface MonthPeriod {
  readonly month: string;
  readonly start: string;
  readonly end: string;
}

export interface Counted {
  readonly count: number;
  readonly total: number | null;
}

/** Costs by kind; what nobody has given a kind is untagged. The total leaves out owner draws and transfers. */
export type CostSums = Readonly<
  Record<'overhead' | 'labor' | 'resale' | 'pass_through' | 'untagged' | 'total', number | null>
>;

export interface MonthlyPnl {
  readonly period: MonthPeriod;
  readonly revenue: number | null;
  readonly invoice_count: number;
  readonly voided?: Counted;
  readonly uninvoiced_timers?: Counted;
  readonly refunds?: Counted;
  readonly costs: CostSums;
  readonly owner_draw: number | null;
  readonly net_profit: number | null;
  readonly detail_rows: readonly CostLine[];
}

/** An expense behind the costs. */
export interface CostLine {
  readonly id: Expense['id'];
  readonly date: string;
  readonly vendor: string | null;
  readonly notes: string | null;
  readonly kind: ExpenseKind | null;
  readonly amount: number | null;
}

export interface MoneyFlow {
  readonly period: MonthPeriod;
  readonly earned: number | null;
  readonly invoiced: number | null;
  readonly invoiced_count: number;
  readonly collected: number | null;
  readonly outstanding: number | null;
  readonly outstanding_count: number;
  readonly worker_cost: number | null;
  readonly worker_unpaid_period?: number | null;
  readonly worker_unpaid_all_time?: number | null;
  /** Stands in for either of the two where that is missing. */
  readonly worker_unpaid?: number | null;
  readonly expenses: number | null;
  readonly owner_draw: number | null;
  readonly deltas: Readonly<Record<'not_yet_invoiced' | 'invoiced_not_collected' | 'gross_margin', number | null>>;
}

export interface QuickBooksSnapshot {
  readonly connected: boolean;
  readonly cash_position: number | null;
  readonly receivables_total: number | null;
  readonly pnl?: { readonly month?: BookedResult; readonly ytd?: BookedResult };
  readonly tallowmere?: {
    readonly outstanding_invoices: number | null;
    readonly outstanding_count: number | null;
    readonly uninvoiced_time: number | null;
  };
  readonly as_of: string | null;
}

export type BookedResult = Readonly<Record<'income' | 'expenses' | 'net_income', number | null>>;

const billedMonth = record<BilledMonth>({ label: '', total: amount, invoice_count: 0 });
const counted = record<Counted>({ count: 0, total: amount });
const period = record<MonthPeriod>({ month: '', start: '', end: '' });
const booked = maybe(record<BookedResult>({ income: amount, expenses: amount, net_income: amount }));

export const monthPace = answer<MonthPace>({
  this_month: record<MonthPace['this_month']>({ ...billedMonth.fields, days_elapsed: 0, days_in_month: 0 }),
  last_month: billedMonth,
  last_year: maybe(billedMonth),
  pace: record<MonthPace['pace']>({ projected_this_month: amount, vs_last_pct: amount, vs_last_year_pct: amount }),
});

export const breakEven = answer<BreakEven>({
  monthly_overhead: amount,
  monthly_recurring_revenue: amount,
  surplus: amount,
  covered: false,
  window_days: 0,
});

export const monthlyPnl = answer<MonthlyPnl>({
  period,
  revenue: amount,
  invoice_count: 0,
  voided: maybe(counted),
  uninvoiced_timers: maybe(counted),
  refunds: maybe(counted),
  costs: record<CostSums>({
    overhead: amount,
    labor: amount,
    resale: amount,
    pass_through: amount,
    untagged: amount,
    total: amount,
  }),
  owner_draw: amount,
  net_profit: amount,
  detail_rows: maybe(list(record<CostLine>({ id: neededNumber, date: '', amount }))),
});

export const moneyFlow = answer<MoneyFlow>({
  period,
  earned: amount,
  invoiced: amount,
  invoiced_count: 0,
  collected: amount,
  outstanding: amount,
  outstanding_count: 0,
  worker_cost: amount,
  worker_unpaid_period: maybe(amount),
  worker_unpaid_all_time: maybe(amount),
  worker_unpaid: maybe(amount),
  expenses: amount,
  owner_draw: amount,
  deltas: record<MoneyFlow['deltas']>({
    not_yet_invoiced: amount,
    invoiced_not_collected: amount,
    gross_margin: amount,
  }),
});

export const quickBooksSnapshot = answer<QuickBooksSnapshot>({
  connected: true,
  cash_position: amount,
  receivables_total: amount,
  pnl: maybe(record<NonNullable<QuickBooksSnapshot['pnl']>>({ month: booked, ytd: booked })),
  tallowmere: maybe(
    record<NonNullable<QuickBooksSnapshot['tallowmere']>>({
      outstanding_invoices: amount,
      outstanding_count: amount,
      uninvoiced_time: amount,
    }),
  ),
});
