import type { ContractRateRow, ContractRow } from './contractRecords.ts';

/** Whether a contract bills its work with one amount, whatever time that took. */
export function hasOwnPrice(
  contract: Pick<ContractRow, 'type'> | undefined,
  price: Pick<ContractRateRow, 'amount'> | undefined,
): boolean {
  return contract !== undefined && !['hourly', 'at_cost'].includes(contract.type) && (price?.amount ?? 0) > 0;
}
