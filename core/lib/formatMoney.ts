import type { Amount } from '../records/amount.ts';
import { groupDigits, roundToCents } from './money.ts';

interface Notation {
  readonly cents: 'always' | 'if any' | 'never';
  /** "us" is the same for everybody and begins with the minus, "-$3.00"; the others begin with the dollar, "$-3.00". */
  readonly grouping: 'us' | 'viewer' | 'none';
}

const NOTATIONS = {
  /** "$1,234.50" */
  cents: { cents: 'always', grouping: 'us' },
  /** "$1,234", but "$1,234.50" */
  short: { cents: 'if any', grouping: 'us' },
  /** "$1234.50" */
  plain: { cents: 'always', grouping: 'none' },
  /** As "cents" and "short", in the viewer's own language: "$1.234,50". */
  local: { cents: 'always', grouping: 'viewer' },
  localShort: { cents: 'if any', grouping: 'viewer' },
  /** "$1,235", in the viewer's own language */
  whole: { cents: 'never', grouping: 'viewer' },
  /** The same for everybody. */
  usWhole: { cents: 'never', grouping: 'us' },
} as const satisfies Record<string, Notation>;

export type MoneyFormat = keyof typeof NOTATIONS;

/** Dollars to the nearest cent or dollar, where a half goes up. Unknown is not zero: "—". */
export function formatMoney(amount: Amount | null | undefined, format: MoneyFormat = 'cents'): string {
  const dollars = amount === null || amount === '' ? NaN : Number(amount);
  if (!Number.isFinite(dollars)) return '—';
  const { cents, grouping }: Notation = NOTATIONS[format];
  const exact = roundToCents(Math.abs(dollars));
  const decimals = cents === 'always' || (cents === 'if any' && exact % 1 > 0) ? 2 : 0;
  const rounded = decimals > 0 ? exact : Math.round(exact);
  const minus = dollars < 0 && rounded > 0 ? '-' : '';
  const digits = writeNumber(rounded, decimals, grouping);
  return grouping === 'us' ? `${minus}$${digits}` : `$${minus}${digits}`;
}

function writeNumber(number: number, decimals: number, grouping: Notation['grouping']): string {
  if (grouping === 'none') return number.toFixed(decimals);
  if (grouping === 'us' || navigator.language === 'en-US') return groupDigits(number.toFixed(decimals));
  return number.toLocaleString(undefined, { minimumFractionDigits: decimals, maximumFractionDigits: decimals });
}
