import { useEffect, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType } from '#core/records/chat.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { CHAT_KINDS } from '../conversation/chatKinds.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { newestTime } from '../conversation/heldMessages.ts';
import { timeOf } from '../message/timeOf.ts';
import type { ReadReceipts } from '../receipts/useReadReceipts.ts';
import { type OpenedChat, readUpTo, type UnreadByRoom } from './readUpTo.ts';

/** After these a room opens though it is not known yet what is new there. */
const PATIENCE_MS = 1000;

interface RoomOnShow {
  /** Its chat's type and id. */
  readonly chat: string;
  readonly type: ChatType;
  readonly room: ChatRoom | undefined;
  readonly rooms: readonly ChatRoom[];
  readonly conversation: Pick<Conversation, 'isLoading' | 'messages'>;
  readonly receipts: ReadReceipts;
  readonly unread: UnreadByRoom | 'pending' | undefined;
  readonly viewerId: number;
}

/** How far the person has read a room that is open. */
export interface Reading {
  /** It is not known yet. */
  readonly isPending: boolean;
  /** The time of the last message that they had read when it opened, in milliseconds. */
  readonly upTo: number;
  /** That message is older than those that are loaded. */
  readonly isBefore: boolean;
  readonly markAsSeen: (id: ChatMessage['id']) => void;
}

interface Opened extends OpenedChat {
  readonly chat: string;
  /** Whether the server has told who has read how far. */
  readonly hasReceipts: boolean;
  /** The server has not told yet how many messages are new. */
  readonly isAwaited: boolean;
  /**
   * What is settled of single rooms: when the newest message was written that the person had read as it opened, or saw
   * before they went to another room.
   */
  readonly settled: ReadonlyMap<string, number>;
}

/** What is new in a room stays so while it is open, though it counts as read by then. */
export function useReading({ chat, type, room, rooms, conversation, receipts, unread, viewerId }: RoomOnShow): Reading {
  const [kept, setOpened] = useState<Opened>();
  const [late, setLate] = useState<string>();
  const opened = kept?.chat === chat ? kept : undefined;

  const isLoaded = !conversation.isLoading && room !== undefined;
  const isAwaited = unread === 'pending';
  const isKnown = () => !receipts.isLoading && (!isAwaited || isToldByReceipt(type, room!, receipts.lastSeenId));
  if (!opened && isLoaded && (late === chat || isKnown())) {
    setOpened({
      chat,
      newest: newestTime(conversation.messages), // some rooms are known only once the chat's details have come
      unread: isAwaited ? undefined : unread,
      isAwaited,
      hasReceipts: receipts.receipts !== undefined,
      lastSeenId: receipts.lastSeenId,
      viewerId,
      roomOf: CHAT_KINDS[type].roomOf,
      settled: new Map(),
    });
  }
  useEffect(() => {
    if (opened || !isLoaded) return;
    const waiting = setTimeout(() => setLate(chat), PATIENCE_MS);
    return () => clearTimeout(waiting);
  }, [opened, isLoaded, chat]);

  const key = String(room?.roomType);
  const [seen] = useState(() => new Map<string, number>());
  useEffect(
    () => () => {
      const time = seen.get(key);
      seen.clear();
      if (time === undefined) return;
      setOpened((now) => (now?.chat === chat ? { ...now, settled: new Map(now.settled).set(key, time) } : now));
    },
    [seen, chat, key],
  );

  const isAlone = rooms.length === 1;
  const { messages } = conversation;
  const place = useMemo(() => {
    if (!opened || !room) return undefined;
    const time = opened.settled.get(key);
    if (time !== undefined) return { time, isBefore: false };
    const isSeen = ({ id }: Pick<ChatMessage, 'id'>) => sameId(id, opened.lastSeenId);
    const isOnlyRoom = isAlone && opened.hasReceipts && ![...messages.values()].some((list) => list.some(isSeen));
    return readUpTo(room, opened, isOnlyRoom);
  }, [opened, room, key, isAlone, messages]);
  // Counts that come later are for the other rooms: nothing moves in the one that is being read.
  if (opened?.isAwaited && !isAwaited && place) {
    setOpened({ ...opened, isAwaited, unread, settled: new Map(opened.settled).set(key, place.time) });
  }
  return {
    isPending: !place,
    upTo: place?.time ?? Infinity,
    isBefore: place?.isBefore ?? false,
    markAsSeen(id) {
      const message = room?.messages.find((one) => sameId(one.id, id));
      if (message) seen.set(key, timeOf(message));
      receipts.markAsSeen(id);
    },
  };
}

/** Whether a receipt tells as much of its room as the counts. In tasks, messages can be marked as read unseen. */
function isToldByReceipt(type: ChatType, { messages }: ChatRoom, lastSeenId: ReadReceipts['lastSeenId']): boolean {
  const seen = messages.findIndex(({ id }) => sameId(id, lastSeenId));
  return seen >= 0 && (type !== 'task' || seen === messages.length - 1);
}
