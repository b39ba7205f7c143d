import { useEffect, useState } from 'react';
import { holdText, sendLeftText } from '#core/session/textWriters.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

/**
 * `useState` for what is typed in a dialog. When the session expires or the program ends while it is open, the next
 * opening goes on with it in place of the `blank`, unless it begins with something `given`. `wordsOf` names the words in
 * it: a person who signs out is asked about them. The third of what it returns is for a dialog that stays open when the
 * server has it all.
 */
export function useKeptState<State>(
  place: string,
  blank: State,
  wordsOf: (state: State) => string,
  given: State = blank,
) {
  const [first, setFirst] = useState(blank);
  const [state, setState] = useState(given);
  const isTyped = state !== first;
  const words = wordsOf(state);

  useEffect(() => {
    let isOpen = true;
    const restore = async () => {
      const left = unsentTexts.now().get(place)?.data?.form;
      if (isOpen && typeof left === 'string') setState((now) => (now === first ? (JSON.parse(left) as State) : now));
    };
    void unsentTexts.whenRead().then(() => sendLeftText(place, restore)); // not while another window writes there
    return () => void (isOpen = false);
  }, [place, first]);

  useEffect(() => {
    if (!isTyped) return;
    unsentTexts.keep(place, { text: words, data: { form: JSON.stringify(state) } });
    holdText(place);
  }, [place, isTyped, words, state]);

  // Closed by the person. An expired session has closed the store of texts before, and leaves it as it is.
  useEffect(() => {
    if (isTyped) return () => unsentTexts.remove(place);
    return undefined;
  }, [place, isTyped]);

  return [state, setState, () => setFirst(state)] as const;
}
