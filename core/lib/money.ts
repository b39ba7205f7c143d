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

/**
 * Whether a typed text is a number, or none at all. "1,250" is no number: in half of the world it is a little more than
 * one.
 */
export const isTypedAmount = (text: string) => /^(-?\d*\.?\d+)?$/.test(text);

/** What a form says of a text that is none. */
export const NO_AMOUNT = 'Enter an amount like 87.50.';

/** Reads an amount as people type it, "$1,234.50"; NaN when it is none. */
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
  return /^(\d+|\d*\.\d{1,2})?$/.test(typed.trim()) ? undefined : NO_AMOUNT;
}
