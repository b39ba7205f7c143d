import { findMoneyError, readAmount } from '#core/lib/money.ts';

/** Dollars; none for all that is left. */
type Portion = { readonly amount: number | null; readonly error?: undefined } | { readonly error: string };

/** Reads how much of an expense is to be billed. `left` is unknown where the server doesn't say. */
export function readPortion(typed: string, left: number | null, write: (amount: number) => string): Portion {
  const error = findMoneyError(typed);
  if (error) return { error };
  const amount = readAmount(typed) ?? null;
  if (amount === 0) return { error: 'Enter an amount above 0, or none to bill all of it.' };
  if (left && amount !== null && amount > left) return { error: `Only ${write(left)} is left to bill.` };
  return { amount };
}
