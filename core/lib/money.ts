import type { Amount } from '../records/amount.ts';

/** "1234567.50" as "1,234,567.50". The formats of the browser itself take tens of milliseconds to get ready. */
export function groupDigits(number: string): string {
  return number.replace(/\B(?=(\d{3})+(?!\d))/g, ',');
}

/** "$1,234.50", or "1,234.50" without `currency`. Empty when there is no amount, so that no wrong one is read. */
export function totalToDecimal(value: Amount, currency = true): string {
  const exact = 100 * Number(value);
  const cents = Math.sign(exact) * Math.round(Math.abs(exact));
  if (!Number.isFinite(cents)) return '';
  return `${cents < 0 ? '-' : ''}${currency ? '$' : ''}${groupDigits((Math.abs(cents) / 100).toFixed(2))}`;
}

export const totalToRoundDecimal = totalToDecimal;

/** Dollars to the nearest cent; half a cent counts, also where a product or a sum comes out a hair below it. */
export function roundToCents(dollars: number): number {
  const cents = Number((Math.abs(dollars) * 100).toFixed(6));
  return (Math.sign(dollars) * Math.round(cents)) / 100;
}

/** The sum of dollars, to the cent. Unknown ones add nothing. */
export function addAmounts(amounts: readonly (number | null)[]): number {
  return roundToCents(amounts.reduce<number>((sum, amount) => sum + (amount ?? 0), 0));
}

/** The amounts to the cent, of which each takes what those before it have left: together they make their rounded sum. */
export function shareCents(amounts: readonly number[]): number[] {
  let [reached, given] = [0, 0];
  return amounts.map((amount) => {
    reached += amount;
    const until = roundToCents(reached);
    const own = roundToCents(until - given);
    given = until;
    return own;
  });
}

/** What a form says of a typed text that is no amount. */
export const NO_AMOUNT = 'Enter an amount like 87.50.';

/** Sign and dollar, digits, decimals; at most 15 digits, which a number holds exactly. */
const TYPED_AMOUNT = /^(?!(?:\D*\d){16})([-−]?\$?|\$[-−])\s*(\d+|\d{1,3}(?:,\d{3})+(?=\.)|(?=\.))(\.\d+)?$/;

/**
 * A typed amount in plain digits, "1250.00" for "$1,250.00", and an empty text for none. Undefined for all else, also for
 * "1,250" and "90,10": in half of the world a comma is the decimal point, so it counts only before one.
 */
export function plainAmount(typed: string): string | undefined {
  const text = typed.trim();
  if (!text) return '';
  const [match, sign, whole, decimals = ''] = TYPED_AMOUNT.exec(text) ?? [];
  if (match === undefined) return undefined;
  return `${/[-−]/.test(sign!) ? '-' : ''}${whole!.replaceAll(',', '')}${decimals}`;
}

/** The same as a number: undefined for none, NaN for what is no amount. */
export function readAmount(typed: string): number | undefined {
  const plain = plainAmount(typed);
  return plain === '' ? undefined : Number(plain);
}

/** Reads a text that we have written ourselves, "$1,234.50"; NaN when it is none. For what people type: `readAmount`. */
export function currencyToNumber(text: string): number {
  return Number(text.replace(/[^\d.-]/g, ''));
}

/** Rounds to the nearest; a half goes up. */
export function roundUp(value: number, digits = 2): number {
  return Math.round(value * 10 ** digits) / 10 ** digits + 0;
}

export function roundTo2Decimal(value: number): number {
  return roundUp(value);
}

/** What is wrong with dollars typed into a field; nothing when they can be sent. */
export function findMoneyError(typed: string): string | undefined {
  const plain = plainAmount(typed);
  return plain === undefined || /^-|\.\d{3}/.test(plain) ? NO_AMOUNT : undefined;
}
