import type { TaskData } from './taskData.ts';

// "1,250" is no amount: in half of the world it is a little more than one.
const MONEY = { pattern: /^(\d+|\d*\.\d{1,2})?$/, error: 'Enter an amount like 87.50.' };
const HOURS = { pattern: /^(\d*\.?\d+)?$/, error: 'Enter hours like 1.5.' };

const CHECKS = { estimate: HOURS, fixed_price: MONEY, worker_fixed_payout: MONEY } as const;

export type AmountName = keyof typeof CHECKS;

/** What is wrong with the typed amounts of a task; nothing when they can be sent. */
export function findAmountErrors(
  typed: Partial<Pick<TaskData, AmountName>>,
): Readonly<Record<string, string>> | undefined {
  const names = Object.keys(CHECKS) as AmountName[];
  const wrong = names.filter((name) => !CHECKS[name].pattern.test(typed[name]?.trim() ?? ''));
  return wrong.length > 0 ? Object.fromEntries(wrong.map((name) => [name, CHECKS[name].error])) : undefined;
}
