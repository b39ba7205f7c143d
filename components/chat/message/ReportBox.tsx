/*
 * Takes an optional reason and sends it as a report on one message. A success thanks the reader
 * and closes the box; a refusal leaves it open with the text still in it, ready for another try.
 */
import { Check, X } from 'lucide-react';
import { useContext, useState, type KeyboardEvent } from 'react';
import type { ChatMessage } from '#core/records/chat.ts';
import { reportTaskMessage } from '#core/services/taskMessages.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

interface ReportBoxProps {
  readonly id: ChatMessage['id'];
  readonly onClose: () => void;
}

/** Tells the makers of a bot what is wrong with its message. */
export function ReportBox({ id, onClose }: ReportBoxProps) {
  const [reason, setReason] = useState('');
  const [isSending, setIsSending] = useState(false);
  // Passes the level of the surrounding backdrop along, so that Escape can be matched to the layer
  // this box lies in.
  useEscape(onClose, useContext(BackdropLevel));
  const submit = async () => {
    // The disabled button does not stop Enter in the field, which calls submit directly, so the
    // check is needed here too.
    if (isSending) return;
    setIsSending(true);
    const answer = await reportTaskMessage(id, reason.trim());
    setIsSending(false);
    if (!answer.success) return toastFailure(answer, "Couldn't submit report");
    toastSuccess('Thanks, logged');
    onClose();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // Enter that merely ends a composition, as in Japanese input, must not send a half-written
    // reason.
    if (event.key === 'Enter' && !event.shiftKey && !isComposing(event.nativeEvent)) void submit();
  };
  return (
    <div className="tlm-message-field">
      <TextInput
        size="sm"
        isFocused
        placeholder="What's wrong with this reply? (optional)"
        aria-label="What's wrong with this reply?"
        value={reason}
        onChange={(event) => setReason(event.target.value)}
        onKeyDown={onKeyDown}
      />
      <IconButton Icon={Check} label="Submit report" disabled={isSending} onClick={submit} />
      <IconButton Icon={X} label="Cancel" onClick={onClose} />
    </div>
  );
}
