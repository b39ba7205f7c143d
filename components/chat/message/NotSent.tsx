import { CircleAlert } from 'lucide-react';
import type { ChatMessage } from '#core/records/chat.ts';
import { useChat } from '../chatContext.ts';

/** Under a message that the server did not take. */
export function NotSent({ id }: { readonly id: ChatMessage['id'] }) {
  const { conversation } = useChat();
  return (
    <div role="group" aria-label="Not sent" className="tlm-message-question">
      <span className="inline-flex items-center gap-1.5 text-danger-ink">
        <CircleAlert className="tlm-i tlm-i-14" />
        Not sent
      </span>
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => void conversation.resend(id)}>
        Try again
      </button>
      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => conversation.discard(id)}>
        Delete
      </button>
    </div>
  );
}
