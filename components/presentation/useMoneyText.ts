import { useContext } from 'react';
import { formatMoney, type MoneyFormat } from '#core/lib/formatMoney.ts';
import type { Amount, MoneyKind } from '#core/records/amount.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { hidesMoney } from './hidesMoney.ts';
import { PRESENTATION_MASK, usePresentationMode } from './usePresentationMode.ts';

export type MoneyText = (amount: Amount | null | undefined, kind: MoneyKind, format?: MoneyFormat) => string;

/** Gives what writes amounts as `Money` does, for tooltips, labels and sentences. */
export function useMoneyText(): MoneyText {
  const store = useContext(StoreContext)!;
  usePresentationMode(); // draws the component again when the mode changes
  // A long job may end after somebody else has begun to look at the screen: the mode that counts is that of the moment.
  return (amount, kind, format) => (hidesMoney(kind, store.now()) ? PRESENTATION_MASK : formatMoney(amount, format));
}
