import { findMoneyError, readAmount } from '#core/lib/money.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

/** What a statement says of a charge, as it was typed. */
export interface SoughtTransaction {
  /** "YYYY-MM-DD" */
  readonly date: string;
  /** How far from the date to look. */
  readonly days: string;
  readonly amount: string;
  /** A part of the name. */
  readonly vendor: string;
}

export const NOTHING_SOUGHT: SoughtTransaction = { date: '', days: '3', amount: '', vendor: '' };

export const MOST_DAYS = 30;

/** What can't be searched for, by the names of the fields. */
export function findQueryErrors({ days, amount }: SoughtTransaction): FieldErrors {
  const count = Number(days);
  const isCount = Number.isInteger(count) && count >= 0 && count <= MOST_DAYS;
  const amountError = findMoneyError(amount);
  return {
    ...(!isCount && { days: `Enter 0 to ${MOST_DAYS} days.` }),
    ...(amountError && { amount: amountError }),
  };
}

/** What the server is asked. Nothing when only the days are given. */
export function toTransactionQuery({ date, days, amount, vendor }: SoughtTransaction) {
  const query = {
    ...(date && { date }),
    ...(amount.trim() && { amount: readAmount(amount)! }),
    ...(vendor.trim() && { vendor: vendor.trim() }),
  };
  if (Object.keys(query).length === 0) return undefined;
  return { ...query, days: days ? Number(days) : 3 };
}
