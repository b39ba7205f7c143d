import { useState, useSyncExternalStore } from 'react';
import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

/** What was typed and neither saved nor cancelled, by what it is the text of. */
const drafts = new SharedMap<string>();
registerPersonalState(drafts.clear);

/**
 * The text under edit, undefined while there is none. Who leaves without saving finds it again on coming back, wherever
 * that text is shown.
 */
export function useDraft(key: string) {
  const typed = useSyncExternalStore(drafts.subscribe, () => drafts.now().get(key));
  const [untouched, setUntouched] = useState<string>();
  return {
    draft: typed ?? untouched,
    begin: setUntouched,
    type(text: string) {
      drafts.set([key, text]);
      setUntouched(undefined);
    },
    /** After a save give the text that was saved: what has been typed since then stays. */
    end(saved?: string) {
      if (saved === undefined || drafts.now().get(key) === saved) drafts.set([key, undefined]);
      setUntouched(undefined);
    },
  };
}
