import { useContext } from 'react';
import { StoreContext } from '#core/store/useAppContext.ts';
import { hidesMoney } from './hidesMoney.ts';
import { splitAmounts } from './splitAmounts.ts';
import { PRESENTATION_MASK } from './usePresentationMode.ts';

/** Gives what writes a sentence of the server as `TextWithAmounts` does, for toasts. */
export function useSentenceText(): (sentence: string) => string {
  const store = useContext(StoreContext)!;
  // Either mode hides profit. The one that counts is that of the moment, as for `useMoneyText`.
  return (sentence) =>
    hidesMoney('profit', store.now())
      ? splitAmounts(sentence)
          .map((piece, at) => (at % 2 ? PRESENTATION_MASK : piece))
          .join('')
      : sentence;
}
