import { useState, useSyncExternalStore } from 'react';
import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

/** What was typed and neither saved nor cancelled, by what it is the text of. */
const drafts = new SharedMap<string>();
registerPersonalState(drafts.clear);

/** They outlive a page, but not the window: the browser asks before it closes. */
const holdWindow = (event: Event) => event.preventDefault();
drafts.subscribe(() => {
  const hasDraft = [...drafts.now().values()].some((text) => text !== undefined);
  if (hasDraft) window.addEventListener('beforeunload', holdWindow);
  else window.removeEventListener('beforeunload', holdWindow);
});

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
    end() {
      drafts.set([key, undefined]);
      setUntouched(undefined);
    },
    /** Ends it when `text` is what was saved; what has been typed since stays. */
    endSaved(text: string) {
      if (drafts.now().get(key) === text) drafts.set([key, undefined]);
    },
  };
}
