import { roundToCents } from '../lib/money.ts';
import type { Amount } from '../records/amount.ts';

interface PricedWork {
  readonly hours_total?: Amount | null;
  readonly amount?: Amount | null;
  readonly rate?: Amount | null;
  /** The profit that its owners want, in percent. */
  readonly target_margin_pct?: Amount | null;
}

interface PriceProgress {
  readonly hours: number;
  readonly amount: number;
  /** The hours that the price pays for at the contract's rate; 0 when nobody can tell. */
  readonly paidHours: number;
  /** How many of them are used: 0 to 100. */
  readonly pct: number;
  /** What the work leaves of the price, in percent; none as long as there is nothing to compare. */
  readonly profit: number | undefined;
  /** Class of the bar's filled part. */
  readonly color: string;
}

/** How far work at a fixed price has come. */
export function priceProgress(contract: PricedWork): PriceProgress {
  const read = (figure: Amount | null | undefined) => Number(figure) || 0;
  const [hours, amount, rate] = [read(contract.hours_total), read(contract.amount), read(contract.rate)];
  const cost = rate > 0 ? hours * rate : 0;
  const paidHours = amount > 0 && rate > 0 ? amount / rate : 0;
  const profit = amount > 0 && cost > 0 ? ((amount - cost) / amount) * 100 : undefined;
  // In cents: a percentage can come out a hair below the same target.
  const isTooLow = roundToCents(amount - cost) < roundToCents((amount * read(contract.target_margin_pct)) / 100);
  return {
    hours,
    amount,
    paidHours,
    pct: paidHours > 0 ? Math.min((hours / paidHours) * 100, 100) : 0,
    profit,
    color: profit === undefined ? 'bg-primary' : isTooLow ? 'bg-danger' : profit < 20 ? 'bg-warning' : 'bg-success',
  };
}

/** "+28% profit" */
export const profitText = (profit: number) => `${profit >= 0 ? '+' : ''}${Number(profit.toFixed(0)) + 0}% profit`;
