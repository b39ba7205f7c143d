import './messages.css';
import { memo } from 'react';
import type { ReadReceipt } from '#core/records/chat.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { ActivityMessage } from './activity/ActivityMessage.tsx';
import { DeletedMessage } from './DeletedMessage.tsx';
import { kindOfMessage } from './kindOfMessage.ts';
import { WrittenMessage } from './WrittenMessage.tsx';

export interface MessageRowProps {
  readonly message: ShownMessage;
  /** Shows the sender; else the message belongs to the one above. */
  readonly startsGroup: boolean;
  /** Who has read up to this message and no further. */
  readonly seenBy: readonly ReadReceipt[];
  /** The newest: the Tab key leads to it, and the arrow keys from there to the others. */
  readonly isLast?: boolean;
}

/** A message of an open chat, of whatever kind. Drawn again only when it has changed itself. */
export const MessageRow = memo(function MessageRow({ message, startsGroup, seenBy, isLast = false }: MessageRowProps) {
  switch (kindOfMessage(message)) {
    case 'activity':
      return <ActivityMessage message={message} isLast={isLast} />;
    case 'deleted':
      return <DeletedMessage message={message} startsGroup={startsGroup} isLast={isLast} />;
    case 'written':
      return <WrittenMessage message={message} startsGroup={startsGroup} isLast={isLast} seenBy={seenBy} />;
  }
}, isSame);

function isSame(one: MessageRowProps, other: MessageRowProps): boolean {
  return (
    one.message === other.message &&
    one.startsGroup === other.startsGroup &&
    one.isLast === other.isLast &&
    one.seenBy.length === other.seenBy.length &&
    one.seenBy.every((receipt, at) => receipt === other.seenBy[at])
  );
}
