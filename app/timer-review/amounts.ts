import { timeToHours } from '#core/lib/durations.ts';

/** "1234.50". A product that comes out a hair below half a cent is half a cent. */
export function withCents(value: number): string {
  const cents = Number((Math.abs(value) * 100).toFixed(2));
  return (Math.sign(value) * (Math.round(cents) / 100)).toFixed(2);
}

/** What the hours cost, and the rate: "$99.75 ($75.00)". */
export function costAtRate(hours: number | null, rate: number): string {
  const seconds = Math.round((hours ?? 0) * 3600);
  return `$${withCents(timeToHours(seconds) * rate)} ($${withCents(rate)})`;
}
