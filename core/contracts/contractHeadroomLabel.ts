/*
 * Turns a contract's limit and use into one short line of text, and gives none when there is no
 * limit to measure by.
 */
import type { ContractHeadroom } from '../records/task.ts';

/** What is left of a task's contract: in figures for an admin, in words for others. */
export function contractHeadroomLabel(
  headroom: ContractHeadroom | null | undefined,
  { isAdmin = false }: { readonly isAdmin?: boolean } = {},
): string | undefined {
  // A missing limit becomes 0, and both 0 and NaN end in no label.
  const limit = Number(headroom?.limit ?? 0);
  if (!headroom || !limit) return undefined;
  const used = Number(headroom.used);
  const name = headroom.contract_name || 'contract';
  const isOver = used > limit;
  if (isAdmin) {
    const write = (amount: number) => (headroom.unit === '$' ? `$${amount.toFixed(0)}` : `${amount.toFixed(1)}h`);
    const difference = write(Math.abs(limit - used));
    return `${difference} ${isOver ? 'over' : 'left'} on ${write(limit)} ${name}`;
  }
  // A fraction, not a percentage: 0.05 of 40 hours is 2 hours. When missing it counts as 0 and so
  // falls under the first wording.
  const free = Number(headroom.headroom_pct ?? 0);
  if (isOver || free < 0.1) return `Over contract limit on ${name}`;
  return `${free < 0.4 ? 'Approaching contract limit' : 'On track'} on ${name}`;
}
