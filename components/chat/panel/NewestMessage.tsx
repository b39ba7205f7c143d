/*
 * Keeps a polite live region with the text of the last message alone, provided that it is dated
 * after the first render, not deleted and not the viewer's own. Of several that arrive together,
 * the earlier ones are not said.
 */
import { useState } from 'react';
import { plainTextOf } from '#core/chat/plainTextOf.ts';
import { present } from '#core/lib/clock.ts';
import { isFromProgram } from '#core/lib/isFromProgram.ts';
import { sameId } from '#core/lib/sameId.ts';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { timeOf } from '../message/timeOf.ts';

/** Has screen readers say what others write while the room is open. */
export function NewestMessage({ messages }: { readonly messages: readonly ShownMessage[] }) {
  const { viewerId } = useChat();
  // The function itself is passed, so state keeps its first reading of the clock for all later
  // comparisons.
  const [opened] = useState(present);
  const newest = messages.at(-1);
  const isNew = newest && timeOf(newest) > opened && !newest.deleted_at && !sameId(newest.company_user_id, viewerId);
  return (
    <p aria-live="polite" className="sr-only">
      {isNew && <Said key={newest.id} message={newest} />}
    </p>
  );
}

/** Stays as it was first said when the message is edited. */
function Said({ message }: { readonly message: ShownMessage }) {
  const { resolveSender } = useChat();
  // Runs again only for another message id, as the key then mounts this anew.
  const [text] = useState(() => {
    const words = plainTextOf(message) || message.attachments[0]?.name || message.file_name || 'File';
    return isFromProgram(message) ? words : `${resolveSender(message).name}: ${words}`;
  });
  return text;
}
