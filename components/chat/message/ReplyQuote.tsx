/*
 * Quotes the answered message as a button that asks the chat to show that message by its id.
 */
import { plainTextOf } from '#core/chat/plainTextOf.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { useChat } from '../chatContext.ts';

/** The message that another one answers, on one line; leads there. */
export function ReplyQuote({ parent }: { readonly parent: NonNullable<ChatMessage['reply_to']> }) {
  const { showMessage } = useChat();
  const { id, message, deleted_at, sender_name } = parent;
  // An empty text does not count as deleted: with '' and no deletion date the quote falls through
  // to 'File'.
  const isGone = Boolean(deleted_at) || message === null;
  return (
    <button type="button" className="tlm-quote" onClick={() => showMessage(id)}>
      <strong>{sender_name || 'Unknown'}</strong> {isGone ? <em>Message deleted</em> : plainTextOf(parent) || 'File'}
    </button>
  );
}
