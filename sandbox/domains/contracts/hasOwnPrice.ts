import type { DayPrice } from './contractScope.ts';

/** Whether work is billed with one amount, whatever time that took. */
export function hasOwnPrice(price: Pick<DayPrice, 'type' | 'amount'> | undefined): boolean {
  return price !== undefined && !['hourly', 'at_cost'].includes(price.type) && (price.amount ?? 0) > 0;
}
