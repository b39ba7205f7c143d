import { findMoneyError, plainAmount } from '#core/lib/money.ts';
import type { TaskData } from './taskData.ts';

const findHoursError = (typed: string) => (/^(\d*\.?\d+)?$/.test(typed.trim()) ? undefined : 'Enter hours like 1.5.');

const CHECKS = {
  estimate: findHoursError,
  fixed_price: findMoneyError,
  worker_fixed_payout: findMoneyError,
} as const;

export type AmountName = keyof typeof CHECKS;

/** A field's text as it is sent: money in plain digits. */
export const toSentText = (field: string, typed: string): string =>
  ((field === 'fixed_price' || field === 'worker_fixed_payout') && plainAmount(typed)) || typed;

/** What is wrong with the typed amounts of a task; nothing when they can be sent. */
export function findAmountErrors(
  typed: Partial<Pick<TaskData, AmountName>>,
): Readonly<Record<string, string>> | undefined {
  const names = Object.keys(CHECKS) as AmountName[];
  const errors = names.flatMap((name) => {
    const error = CHECKS[name](typed[name] ?? '');
    return error ? [[name, error] as const] : [];
  });
  return errors.length > 0 ? Object.fromEntries(errors) : undefined;
}
