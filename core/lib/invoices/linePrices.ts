import { shareCents } from '../money.ts';
import type { BilledLine } from './groupLines.ts';
import { lineAmount } from './lineAmount.ts';

/**
 * What each line of a group says it costs. Together the billed ones make the sum above them, which rounding each by itself
 * would miss; so do those that are not billed, for the discount.
 */
export function linePrices(
  lines: readonly Pick<BilledLine, 'client_rate' | 'time' | 'task_invoice' | 'is_billable'>[],
) {
  const pricesOf = (isBilled: boolean) =>
    shareCents(lines.map((line) => (line.is_billable === isBilled ? lineAmount(line) : 0)));
  const [billed, unbilled] = [pricesOf(true), pricesOf(false)];
  return lines.map((line, place) => (line.is_billable ? billed : unbilled)[place]!);
}
