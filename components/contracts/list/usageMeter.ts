import { contractUsageTone, type UsageMeter } from '#core/contracts/contractUsageTone.ts';
import { priceProgress, profitText } from '#core/contracts/priceProgress.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { Contract } from '#core/records/contract.ts';

export interface UsageBar {
  /** None where the contract has no limit to measure by. */
  readonly tone?: UsageMeter['tone'] | undefined;
  /** Class that stands for the colour of the filled part. */
  readonly color: string;
  /** 0 to 100. */
  readonly pct: number;
  /** Another part, pale and below the filled one: 0 to 100. */
  readonly palePct?: number;
  /** Says what the bar shows; it stands beside the pointer. */
  readonly title: string;
}

/** What a card tells of a contract's use. */
interface ContractMeter {
  /** Texts beside the price; the first may be cut. */
  readonly figures: readonly string[];
  /** What the bar's text tells as well, where there is room for it. */
  readonly extra?: string;
  readonly profit?: { readonly text: string; readonly color: string };
  readonly bars: readonly UsageBar[];
}

/** Whether the person may read such amounts now. */
type Sees = (kind: MoneyKind) => boolean;

/**
 * Measures a contract by its weekly cap, else by its budget, its price or its last period: the first that it has. None for
 * a price without work or invoices.
 */
export function usageMeter(contract: Contract, sees: Sees): ContractMeter | undefined {
  const bar = ofWeek(contract) ?? ofMoney(contract, sees) ?? ofHours(contract);
  if (bar) return { figures: [], bars: [bar] };
  const isPriced = hasPrice(contract) && isPresent(contract.hours_total);
  return isPriced ? ofPrice(contract, sees) : ofPeriods(contract);
}

function ofWeek({ weekly_hours_limit: limit, hours_this_week: used }: Contract): UsageBar | undefined {
  if (!isAbove0(limit) || !isPresent(used)) return undefined;
  return measure(used, limit, (pct) => `This week: ${used} / ${limit} hrs (${pct})`);
}

function ofMoney({ type, budgeted_amount: budget, amount_used: used }: Contract, sees: Sees): UsageBar | undefined {
  if (type !== 'at_cost' || !isAbove0(budget) || !isPresent(used)) return undefined;
  return measure(used, budget, (pct) =>
    sees('clientRate')
      ? `${formatMoney(used, 'plain')} used of ${formatMoney(budget, 'plain')} (${pct})`
      : `${pct} of the budget used`,
  );
}

function ofHours(contract: Contract): UsageBar | undefined {
  const { period, budgeted_hours: budget, hours_used, hours_this_week, hours_this_month } = contract;
  const [used, span] = hasPrice(contract)
    ? [hours_used, '']
    : period === 'weekly'
      ? [hours_this_week, 'This week: ']
      : [hours_this_month, 'This month: '];
  if (!isAbove0(budget) || !isPresent(used)) return undefined;
  return measure(used, budget, (pct) => `${span}${used.toFixed(2)} / ${budget} hrs (${pct})`);
}

function measure(used: number, limit: number, write: (pct: string) => string): UsageBar {
  const { tone, fillClass, pct } = contractUsageTone(used, limit);
  return { tone, color: fillClass, pct, title: write(`${pct.toFixed(0)}%`) };
}

function ofPrice(contract: Contract, sees: Sees): ContractMeter | undefined {
  const { hours, amount, paidHours, pct, profit, color } = priceProgress(contract);
  const invoiced = contract.invoiced_amount ?? 0;
  if (amount === 0 && hours === 0 && invoiced === 0) return undefined;
  const used = paidHours > 0 ? `${hours} hrs / ${paidHours.toFixed(1)} hrs equiv` : `${hours} hrs`;
  const extra = invoiced > 0 && sees('clientRate') ? `${formatMoney(invoiced, 'whole')} invoiced` : undefined;
  const earned = profit !== undefined && sees('profit') ? { text: profitText(profit), color } : undefined;
  const bar = {
    color: earned ? color : 'bg-primary', // it would tell of a loss
    pct,
    palePct: extra && amount > 0 ? Math.min((invoiced / amount) * 100, 100) : 0,
    title: [used, extra, earned?.text].filter(Boolean).join(' · '),
  };
  return { figures: [used], ...(extra && { extra }), ...(earned && { profit: earned }), bars: [bar] };
}

function ofPeriods(contract: Contract): ContractMeter {
  const isWeekly = contract.period === 'weekly';
  const unit = isWeekly ? 'week' : 'month';
  const last = (isWeekly ? contract.hours_last_week : contract.hours_last_month) ?? 0;
  const current = (isWeekly ? contract.hours_this_week : contract.hours_this_month) ?? 0;
  const scale = Math.max(last, current, 1);
  const figures = [`Last ${unit}: ${last} hrs`, `This ${unit}: ${current} hrs`] as const;
  return {
    figures,
    bars: [
      { color: 'bg-primary', pct: (last / scale) * 100, title: figures[0] },
      { color: current > last ? 'bg-danger' : 'bg-success', pct: (current / scale) * 100, title: figures[1] },
    ],
  };
}

const hasPrice = ({ type }: Contract) => type === 'fixed_price' || type === 'milestone';
const isPresent = (figure: number | null | undefined): figure is number => figure !== null && figure !== undefined;
const isAbove0 = (figure: number | null): figure is number => figure !== null && figure > 0;
