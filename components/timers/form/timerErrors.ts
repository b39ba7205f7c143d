import { NO_AMOUNT, plainAmount } from '#core/lib/money.ts';
import { readTypedTime } from '#core/lib/time.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

const isTime = (text: string) => readTypedTime(text) !== undefined;
const isAmount = (text: string) => plainAmount(text) !== undefined;
const AMOUNT = { isFine: isAmount, error: NO_AMOUNT };
const TIME = { isFine: isTime, error: 'Enter a time like 2026-11-12 09:30.' };

const CHECKS = { client_rate: AMOUNT, user_rate: AMOUNT, report_at: TIME, invoiced_at: TIME } as const;
type Checked = Readonly<Record<keyof typeof CHECKS, string>>;

/** What is wrong with the changed fields; nothing when they can be sent. */
export function findErrors(fields: Checked, shown: Checked): FieldErrors | undefined {
  const names = Object.keys(CHECKS) as (keyof Checked)[];
  const wrong = names.filter((name) => fields[name] !== shown[name] && !CHECKS[name].isFine(fields[name]));
  return wrong.length > 0 ? Object.fromEntries(wrong.map((name) => [name, CHECKS[name].error])) : undefined;
}
