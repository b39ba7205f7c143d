import { useState, useSyncExternalStore } from 'react';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';

/**
 * The text under edit, undefined while there is none. Who leaves without saving finds it again on coming back, wherever
 * that text is shown, also after the program was closed.
 */
export function useDraft(key: string) {
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(key)?.text);
  const [untouched, setUntouched] = useState<string>();
  return {
    draft: typed ?? untouched,
    begin: setUntouched,
    /** `from` is what the server's text said when this was begun. */
    type(text: string, from?: string, data?: UnsentText['data']) {
      unsentTexts.keep(key, { text, ...(from !== undefined && { from }), ...(data && { data }) });
      setUntouched(undefined);
    },
    end() {
      unsentTexts.remove(key);
      setUntouched(undefined);
    },
    /** Ends it when `text` is what was saved; what has been typed since stays. */
    endSaved: (text: string) => unsentTexts.remove(key, text),
    /** The last request without an answer. */
    sent: unsentTexts.sent(key),
  };
}
