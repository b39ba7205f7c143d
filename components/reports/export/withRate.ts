import { formatMoney } from '#core/lib/formatMoney.ts';

/** "$150.00 ($75.00)" */
export const withRate = (amount: number, rate: number | null): string =>
  `${formatMoney(amount, 'plain')} (${formatMoney(rate ?? 0, 'plain')})`;
