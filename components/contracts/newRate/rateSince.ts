import type { Contract } from '#core/records/contract.ts';
import { plannedPrices } from './plannedPrices.ts';

/** The day on which the present price began; empty when that isn't known. */
export function rateSince(
  contract: Pick<Contract, 'type' | 'period' | 'rate' | 'rate_history' | 'rate_effective_date'>,
): string {
  const present = contract.rate_history.at(-1 - plannedPrices(contract).length);
  return (present?.rate === contract.rate && present.start_date) || '';
}
