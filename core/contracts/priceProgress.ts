import type { Amount } from '../records/amount.ts';

interface PricedWork {
  readonly hours_total?: Amount | null;
  readonly amount?: Amount | null;
  readonly rate?: Amount | null;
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
export function priceProgress({ hours_total, amount: price, rate: hourly }: PricedWork): PriceProgress {
  const [hours, amount, rate] = [hours_total, price, hourly].map((figure) => Number(figure) || 0) as [
    number,
    number,
    number,
  ];
  const cost = rate > 0 ? hours * rate : 0;
  const paidHours = amount > 0 && rate > 0 ? amount / rate : 0;
  const profit = amount > 0 && cost > 0 ? ((amount - cost) / amount) * 100 : undefined;
  return {
    hours,
    amount,
    paidHours,
    pct: paidHours > 0 ? Math.min((hours / paidHours) * 100, 100) : 0,
    profit,
    color: profit === undefined ? 'bg-primary' : profit < 0 ? 'bg-danger' : profit < 20 ? 'bg-warning' : 'bg-success',
  };
}

/** "+28% profit" */
export const profitText = (profit: number) => `${profit >= 0 ? '+' : ''}${Number(profit.toFixed(0)) + 0}% profit`;
