import type { Records } from '../../records.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';

type FixedTerms = Pick<TimerRow, 'contract_id' | 'client_rate' | 'is_covered'>;

/** How a timer is billed from now on: once it is on an invoice, neither new rates nor other contracts reach it. */
export function fixedTerms(row: TimerRow, records: Records): FixedTerms {
  const { contract, price, clientRate } = timerTerms(row, records);
  const is_covered = hasOwnPrice(price);
  return {
    contract_id: contract?.id ?? null,
    // A contract's price covers its time, whatever rate that had.
    client_rate: is_covered ? null : (row.client_rate ?? clientRate),
    is_covered,
  };
}
