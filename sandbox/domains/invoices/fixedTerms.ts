import type { Records } from '../../records.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';

/** How a timer is billed from now on: once it is on an invoice, neither new rates nor other contracts reach it. */
export function fixedTerms(row: TimerRow, records: Records): Pick<TimerRow, 'contract_id' | 'client_rate'> {
  const { contract, price, clientRate } = timerTerms(row, records);
  return {
    contract_id: contract?.id ?? null,
    // A contract's price covers its time, whatever rate that had.
    client_rate: hasOwnPrice(contract, price) ? null : (row.client_rate ?? clientRate),
  };
}
