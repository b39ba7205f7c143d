import { useState } from 'react';
import { registerPersonalState } from '#core/session/personalState.ts';

/** What was typed and neither saved nor cancelled, by what it is the text of. */
const drafts = new Map<string, string>();
registerPersonalState(() => drafts.clear());

/** The text under edit, undefined while there is none. Who leaves without saving finds it again on coming back. */
export function useDraft(key: string) {
  const [draft, setDraft] = useState(() => drafts.get(key));
  return {
    draft,
    begin: (text: string) => setDraft(text),
    type(text: string) {
      drafts.set(key, text);
      setDraft(text);
    },
    end() {
      drafts.delete(key);
      setDraft(undefined);
    },
  };
}
