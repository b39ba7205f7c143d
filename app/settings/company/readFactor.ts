import { readAmount } from '#core/lib/money.ts';

/** A typed factor; NaN for what is none. It is too small for groups of digits, so a comma in it is the decimal point. */
export function readFactor(typed: string): number {
  return readAmount(typed.trim().replace(/^(-?\d*),(\d+)$/, '$1.$2')) ?? NaN;
}
