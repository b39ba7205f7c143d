import { formatMoney, type MoneyFormat } from '#core/lib/formatMoney.ts';
import type { Amount, MoneyKind } from '#core/records/amount.ts';
import { PRESENTATION_MASK, usePresentationMode } from './usePresentationMode.ts';

/** Gives what writes amounts as `Money` does, for tooltips, labels and sentences. */
export function useMoneyText(): (amount: Amount | null | undefined, kind: MoneyKind, format?: MoneyFormat) => string {
  const { hides } = usePresentationMode();
  return (amount, kind, format) => (hides(kind) ? PRESENTATION_MASK : formatMoney(amount, format));
}
