import { contractUsageTone, type UsageMeter } from '#core/contracts/contractUsageTone.ts';
import { type PriceProgress, priceProgress } from '#core/contracts/priceProgress.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import type { Contract } from '#core/records/contract.ts';

/** What a card shows of a contract's use. */
export type ContractMeter =
  | (UsageMeter & {
      readonly of: 'limit';
      readonly text: string;
      /** The text in place of one that tells amounts. */
      readonly textWithoutMoney?: string;
    })
  | (PriceProgress & { readonly of: 'price'; readonly invoiced: number; readonly invoicedPct: number })
  | { readonly of: 'periods'; readonly unit: 'week' | 'month'; readonly last: number; readonly current: number };

/**
 * Measures a contract by its weekly cap, else by its budget, its price or its last period: the first that it has. None for
 * a price without work or invoices.
 */
export function usageMeter(contract: Contract): ContractMeter | undefined {
  return ofWeek(contract) ?? ofMoney(contract) ?? ofHours(contract) ?? ofPrice(contract);
}

function ofWeek({ weekly_hours_limit: limit, hours_this_week: used }: Contract): ContractMeter | undefined {
  if (!isAbove0(limit) || !isPresent(used)) return undefined;
  return measure(used, limit, (pct) => `This week: ${used} / ${limit} hrs (${pct})`);
}

function ofMoney({ type, budgeted_amount: budget, amount_used: used }: Contract): ContractMeter | undefined {
  if (type !== 'at_cost' || !isAbove0(budget) || !isPresent(used)) return undefined;
  return {
    ...measure(used, budget, (pct) => `${formatMoney(used, 'plain')} used of ${formatMoney(budget, 'plain')} (${pct})`),
    textWithoutMoney: measure(used, budget, (pct) => `${pct} used`).text,
  };
}

function ofHours(contract: Contract): ContractMeter | undefined {
  const { period, budgeted_hours: budget, hours_used, hours_this_week, hours_this_month } = contract;
  const [used, span] = hasPrice(contract)
    ? [hours_used, '']
    : period === 'weekly'
      ? [hours_this_week, 'This week: ']
      : [hours_this_month, 'This month: '];
  if (!isAbove0(budget) || !isPresent(used)) return undefined;
  return measure(used, budget, (pct) => `${span}${used.toFixed(2)} / ${budget} hrs (${pct})`);
}

function measure(used: number, limit: number, write: (pct: string) => string) {
  const meter = contractUsageTone(used, limit);
  return { ...meter, of: 'limit' as const, text: write(`${meter.pct.toFixed(0)}%`) };
}

function ofPrice(contract: Contract): ContractMeter | undefined {
  if (!hasPrice(contract) || !isPresent(contract.hours_total)) return ofPeriods(contract);
  const progress = priceProgress(contract);
  const invoiced = contract.invoiced_amount ?? 0;
  if (progress.amount === 0 && progress.hours === 0 && invoiced === 0) return undefined;
  const invoicedPct = progress.amount > 0 ? Math.min((invoiced / progress.amount) * 100, 100) : 0;
  return { ...progress, of: 'price', invoiced, invoicedPct };
}

function ofPeriods(contract: Contract): ContractMeter {
  const isWeekly = contract.period === 'weekly';
  return {
    of: 'periods',
    unit: isWeekly ? 'week' : 'month',
    last: (isWeekly ? contract.hours_last_week : contract.hours_last_month) ?? 0,
    current: (isWeekly ? contract.hours_this_week : contract.hours_this_month) ?? 0,
  };
}

const hasPrice = ({ type }: Contract) => type === 'fixed_price' || type === 'milestone';
const isPresent = (figure: number | null | undefined): figure is number => figure !== null && figure !== undefined;
const isAbove0 = (figure: number | null): figure is number => figure !== null && figure > 0;
