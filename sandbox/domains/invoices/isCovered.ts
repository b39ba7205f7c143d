import type { Records } from '../../records.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import type { TimerTerms } from '../time/timerTerms.ts';

/** Whether a contract's own price pays for time that is on an invoice, this one or another. */
export function isCovered(
  { contract_id, is_covered }: TimerRow,
  { contract, price }: Pick<TimerTerms, 'contract' | 'price'>,
  { billedContracts }: Pick<Records, 'billedContracts'>,
): boolean {
  if (is_covered !== undefined) return is_covered;
  // One that came to hold later swallows nothing that was billed by the hour.
  if (!contract || (contract_id === null && hasOwnPrice(price))) return false;
  // What has billed a price covers its time, whatever becomes of the contract.
  return hasOwnPrice(price) || billedContracts.some((row) => row.contract_id === contract.id);
}
