import type { InsightRow, PayBar } from './insightRows.ts';

/** Pixels between two bars of a row. */
const GAP = 10;

/**
 * Gives the CSS length of an amount. All rows share one scale, so that months and payments can be compared; the fullest one
 * takes the whole width of its container, and more lines when it has very many bars.
 */
export function barWidths(rows: readonly Pick<InsightRow, 'bars'>[]): (amount: number) => string {
  const lengths = rows.map(({ bars }) => bars.reduce((sum, { paid, unpaid }: PayBar) => sum + paid + unpaid, 0));
  const longest = Math.max(...lengths, 0);
  const gaps = GAP * Math.max(...rows.map(({ bars }) => bars.length - 1), 0);
  return (amount) => {
    if (amount <= 0) return '0px';
    return `max(1px, max(50cqi, 100cqi - ${gaps}px) * ${(amount / longest).toFixed(4)})`;
  };
}
