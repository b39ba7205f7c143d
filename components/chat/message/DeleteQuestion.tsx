/*
 * Asks inside the message whether to delete it, and carries out the answer. Cancel and a finished
 * removal take the same way out, which closes the question and gives the focus back to the
 * composer.
 */
import { useContext, useState } from 'react';
import type { ChatMessage } from '#core/records/chat.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { useChat } from '../chatContext.ts';
import { editPlace } from './edit/editPlace.ts';

interface DeleteQuestionProps {
  readonly id: ChatMessage['id'];
  readonly onClose: () => void;
}

export function DeleteQuestion({ id, onClose }: DeleteQuestionProps) {
  const { entityType, conversation, focusComposer } = useChat();
  const [isBusy, setIsBusy] = useState(false);
  const close = () => {
    onClose();
    focusComposer();
  };
  // Escape is tied to `isBusy` just as both buttons are, since a removal under way can no longer
  // be called off.
  useEscape(close, useContext(BackdropLevel), !isBusy);
  const remove = async () => {
    setIsBusy(true);
    // An unsent edit of the message is dropped only once the removal has succeeded. After a
    // refusal the message remains, and so does the edit.
    if (await conversation.remove(id)) unsentTexts.remove(editPlace(entityType, id));
    close();
  };
  return (
    <div role="group" aria-label="Delete this message?" className="tlm-message-question">
      Delete this message?
      <button type="button" className="tlm-btn btn-danger btn-sm" disabled={isBusy} onClick={remove}>
        Delete
      </button>
      {/* The answer that changes nothing: Enter pressed too long does no harm. */}
      <button ref={takeFocus} type="button" className="tlm-btn btn-secondary btn-sm" disabled={isBusy} onClick={close}>
        Cancel
      </button>
    </div>
  );
}
