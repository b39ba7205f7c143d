import { useState } from 'react';
import type { ChatMessage } from '#core/records/chat.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { useChat } from '../chatContext.ts';
import { ClosedByEscape } from './ClosedByEscape.tsx';

interface DeleteQuestionProps {
  readonly id: ChatMessage['id'];
  readonly onClose: () => void;
}

export function DeleteQuestion({ id, onClose }: DeleteQuestionProps) {
  const { conversation, focusComposer } = useChat();
  const [isBusy, setIsBusy] = useState(false);
  const close = () => {
    onClose();
    focusComposer();
  };
  const remove = async () => {
    setIsBusy(true);
    await conversation.remove(id);
    close();
  };
  return (
    <ClosedByEscape className="tlm-message-question" onClose={close}>
      Delete this message?
      <button type="button" className="tlm-btn btn-danger btn-sm" disabled={isBusy} onClick={remove}>
        Delete
      </button>
      {/* The answer that changes nothing: Enter pressed too long does no harm. */}
      <button ref={takeFocus} type="button" className="tlm-btn btn-secondary btn-sm" disabled={isBusy} onClick={close}>
        Cancel
      </button>
    </ClosedByEscape>
  );
}
