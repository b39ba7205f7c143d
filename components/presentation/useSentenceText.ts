import { useContext } from 'react';
import { StoreContext } from '#core/store/useAppContext.ts';
import { hidesMoney } from './hidesMoney.ts';
import { splitAmounts } from './splitAmounts.ts';
import { PRESENTATION_MASK } from './usePresentationMode.ts';

/** Gives what the server wrote as `TextWithAmounts` shows it, for toasts. The mode that counts is that of the moment. */
export function useSentenceText(): (sentence: string) => string {
  const store = useContext(StoreContext)!;
  return (sentence) =>
    hidesMoney('profit', store.now()) // which either mode hides
      ? splitAmounts(sentence)
          .map((piece, at) => (at % 2 ? PRESENTATION_MASK : piece))
          .join('')
      : sentence;
}
