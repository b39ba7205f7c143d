import { findMoneyError, NO_AMOUNT, readAmount } from '#core/lib/money.ts';

/** What is wrong with a typed amount that a client is to be billed. */
export function findPriceError(typed: string): string | undefined {
  const amount = readAmount(typed);
  if (amount === undefined) return NO_AMOUNT;
  return findMoneyError(typed) ?? (amount === 0 ? 'Enter an amount above 0.' : undefined);
}
