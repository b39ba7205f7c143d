import { roundToCents, shareCents } from '#core/lib/money.ts';

/** Shares billed seconds out among timers by their hours, so that the sum of their rounded hours is that of the whole. */
export function shareHours(seconds: number, hours: readonly number[]): number[] {
  const all = hours.reduce((sum, part) => sum + part, 0);
  const parts = all > 0 ? hours : hours.map(() => 1);
  const whole = all > 0 ? all : hours.length;
  const billed = roundToCents(seconds / 3600);
  return shareCents(parts.map((part) => (billed * part) / whole)).map((share) => Math.round(share * 3600));
}
