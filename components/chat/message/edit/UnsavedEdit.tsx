/*
 * Offers to continue or discard an edit whose text still lies in `unsentTexts`, and draws nothing
 * when there is none. The key comes from `editPlace`, as in the edit box, so both look at the same
 * entry.
 */
import { useSyncExternalStore } from 'react';
import type { ChatMessage } from '#core/records/chat.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useChat } from '../../chatContext.ts';
import { editPlace } from './editPlace.ts';

interface UnsavedEditProps {
  readonly id: ChatMessage['id'];
  readonly onContinue: () => void;
}

/** Under a message whose edit was left before it was saved: another one was begun, or the chat was closed. */
export function UnsavedEdit({ id, onContinue }: UnsavedEditProps) {
  const place = editPlace(useChat().entityType, id);
  // The snapshot is a boolean, so changes to the stored text don't draw this again; only its
  // coming and going does.
  const isThere = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().has(place));
  if (!isThere) return null;
  return (
    <div role="group" aria-label="Edit not saved" className="tlm-message-question">
      Edit not saved
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={onContinue}>
        Continue
      </button>
      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => unsentTexts.remove(place)}>
        Discard
      </button>
    </div>
  );
}
