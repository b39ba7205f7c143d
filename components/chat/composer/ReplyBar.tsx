/*
 * Shows which message the next one answers, above the box with the field. It keeps no state:
 * Composer draws it while the draft has a message to answer, and cancelling clears that in the
 * draft. Pressing the quoted part asks the chat to show the original.
 */
import { X } from 'lucide-react';
import { memo } from 'react';
import { isFormatted } from '#core/lib/isFormatted.ts';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { MessageText } from '../text/MessageText.tsx';

interface ReplyBarProps {
  /**
   * Where it has no text, the name of its first attachment stands in, or an empty line if there is
   * none.
   */
  readonly message: ShownMessage;
  /**
   * Must keep its identity between renders, or the memo is lost at each key press.
   */
  readonly onCancel: () => void;
}

/** The message that is being answered. */
export const ReplyBar = memo(function ReplyBar({ message, onCancel }: ReplyBarProps) {
  const { resolveSender, showMessage } = useChat();
  return (
    <div className="mb-1.5 flex items-center gap-2 text-12">
      <div className="relative min-w-0 flex-1 border-l-2 border-field pl-2 text-ink-3 hover:text-ink">
        {/* Covers the text too, except for the links in it. */}
        <button
          type="button"
          title="Click to scroll to message"
          className="block max-w-full truncate text-left font-medium text-ink-2 before:absolute before:inset-0"
          onClick={() => showMessage(message.id)}
        >
          Replying to {resolveSender(message).name}
        </button>
        <div className="h-5 overflow-hidden *:*:truncate [&_:is(a,button)]:relative">
          <MessageText
            text={message.message || (message.attachments[0]?.name ?? '')}
            isFormatted={isFormatted(message)}
          />
        </div>
      </div>
      <button type="button" className="tlm-btn btn-ghost btn-icon btn-sm" aria-label="Cancel reply" onClick={onCancel}>
        <X className="tlm-i" />
      </button>
    </div>
  );
});
