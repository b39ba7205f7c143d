/*
 * Draws the remains of a deleted message in the usual frame, with how long ago it was deleted.
 */
import { now, readInstant } from '#core/lib/time.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { MessageFrame } from './MessageFrame.tsx';

interface DeletedMessageProps {
  readonly message: ShownMessage;
  readonly startsGroup: boolean;
  readonly isLast: boolean;
}

/** What is left of a deleted message. */
export function DeletedMessage({ message, startsGroup, isLast }: DeletedMessageProps) {
  // Without a readable time the text ends after "Message deleted". The age is worked out at each
  // render and doesn't tick on by itself.
  const deletedAt = readInstant(message.deleted_at);
  return (
    <MessageFrame message={message} startsGroup={startsGroup} isLast={isLast}>
      <p className="text-ink-3 italic">Message deleted{deletedAt && ` · ${deletedAt.from(now())}`}</p>
    </MessageFrame>
  );
}
