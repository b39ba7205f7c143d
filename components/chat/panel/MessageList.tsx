import { type ComponentType, type Ref, useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { type RoomReader, watchReader } from '#core/realtime/readRooms.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type Heading, LongList, type LongListHandle } from '#ui/lists/LongList.tsx';
import { useChat } from '../chatContext.ts';
import type { ChatRoom, ShownMessage, TypingUser } from '../chatRoom.ts';
import { CHAT_KINDS } from '../conversation/chatKinds.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { MessageRow, type MessageRowProps } from '../message/MessageRow.tsx';
import { TypingIndicator } from '../typing/TypingIndicator.tsx';
import { type ChatItem, NEW_MESSAGES } from './chatItems.ts';
import { MessagePlaceholders } from './MessagePlaceholders.tsx';
import { NewestMessage } from './NewestMessage.tsx';
import { useOlderPages } from './useOlderPages.ts';
import type { Reading } from './useReading.ts';

/** Pixels from the end within which the newest message counts as seen. */
const AT_END = 150;
/** Pixels from the end beyond which there is a way back. */
const FAR = 600;
/** Pixels: on a longer way the rows in between would be drawn and measured one by one. */
const GLIDES = 3000;
/** Milliseconds after which a room counts as opened, wherever it stands. */
const PLACED_BY = 1000;
/** Milliseconds after which new rows have their height, and the end of the list is in view again. */
const GROWN_AFTER = 100;
/** Milliseconds after which what came into view has been seen. */
const SEEN_AFTER = 500;

export interface MessageListHandle {
  /** Leads to a message, drawn or not, and marks it for a moment. */
  readonly showMessage: (id: ChatMessage['id']) => void;
  readonly showLatest: () => void;
}

interface MessageListProps {
  readonly handle: Ref<MessageListHandle>;
  readonly conversation: Conversation;
  readonly room: ChatRoom;
  /** Those of the room that are listed one after the other. */
  readonly messages: readonly ShownMessage[];
  readonly items: readonly ChatItem[];
  readonly reading: Omit<Reading, 'upTo'>;
  readonly typingUsers: readonly TypingUser[];
  /** Draws a message. */
  readonly Row?: ComponentType<MessageRowProps>;
}

/** The messages of one room: opens at the first new one, follows what comes, and notes what has been seen. */
export function MessageList({
  handle,
  conversation,
  room,
  messages,
  items,
  reading,
  typingUsers,
  Row = MessageRow,
}: MessageListProps) {
  const { isLoading } = conversation;
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const list = useRef<LongListHandle>(null);
  const older = useOlderPages({
    conversation,
    room: room.roomType,
    messages,
    box,
    isIncomplete: reading.isBefore,
  });

  const drawItem = useCallback((item: ChatItem) => <Item item={item} Row={Row} />, [Row]);

  const [isPlaced, setIsPlaced] = useState(false);
  const canPlace = !isLoading && !reading.isPending && !older.isSeeking && messages.length > 0;
  useEffect(() => {
    if (!canPlace || !box) return;
    const place = () => setIsPlaced(true);
    const placing = setTimeout(place, PLACED_BY);
    const open = () => void list.current!.scrollTo(NEW_MESSAGES).then(place);
    const isAtEnd = () => distanceToEnd(box) < AT_END;
    let looking: ReturnType<typeof setTimeout> | undefined;
    if (box.scrollHeight <= box.clientHeight) place(); // a room that is seen whole never tells that it has scrolled
    else if (isAtEnd()) open();
    // Who has scrolled up meanwhile reads on where they are. Rows that have just come may only be growing, though.
    else looking = setTimeout(() => (isAtEnd() ? open() : place()), GROWN_AFTER);
    return () => {
      clearTimeout(placing);
      clearTimeout(looking);
    };
  }, [canPlace, box]);

  // The server doesn't know lines that this page has added itself, and has forgotten those that were deleted.
  const isKept = ({ id, delivery, is_deleted }: ShownMessage) => !delivery && !is_deleted && !id.startsWith('temp-');
  const newest = messages.findLast(isKept)?.id;
  const noteSeen = useSteadyCallback(() => {
    if (!isPlaced || newest === undefined || document.hidden || distanceToEnd(box!) >= AT_END) return;
    reading.markAsSeen(newest);
    conversation.markRead(room.roomType);
  });
  useEffect(() => {
    const noting = setTimeout(noteSeen, SEEN_AFTER);
    return () => clearTimeout(noting);
  }, [noteSeen, messages, isPlaced]);
  useEffect(() => {
    document.addEventListener('visibilitychange', noteSeen);
    return () => document.removeEventListener('visibilitychange', noteSeen);
  }, [noteSeen]);
  useCatchUp(noteSeen); // what was seen without a connection

  const { entityType, entityId } = useChat();
  const reads = useSteadyCallback<Parameters<RoomReader>, boolean>(({ chatType, chatId, roomType }) => {
    const { roomOf } = CHAT_KINDS[entityType];
    const isThisRoom =
      chatType === entityType && sameId(chatId, entityId) && roomOf(roomType) === roomOf(room.roomType);
    // A room that is still empty, or just opening, will show it.
    return isThisRoom && (!isPlaced || distanceToEnd(box!) < AT_END);
  });
  useEffect(() => watchReader(reads), [reads]);

  const [isFar, setIsFar] = useState(false);
  const end = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!box) return;
    const options = { root: box, rootMargin: `0px 0px ${FAR}px` };
    const observer = new IntersectionObserver((reports) => setIsFar(!reports.at(-1)!.isIntersecting), options);
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [box]);

  useImperativeHandle(
    handle,
    () => ({
      showLatest: () => list.current!.scrollToEnd(),
      showMessage(id) {
        const item = items.find((each) => sameId(each.id, id));
        const find = () => box?.querySelector(`#${CSS.escape(`msg-${id}`)}`);
        if (!item) return;
        void list.current!.scrollTo(item.id, find() ? glide() : 'auto').then(() => {
          find()?.animate({ backgroundColor: ['var(--tlm-flash)', 'var(--tlm-flash)'] }, 2000);
        });
      },
    }),
    [items, box],
  );
  return (
    <div className="relative flex min-h-0 flex-1 flex-col">
      <div
        ref={setBox}
        tabIndex={-1}
        className="tlm-scrollbar flex min-h-0 flex-1 flex-col overflow-y-auto overscroll-contain px-4"
        onScroll={() => {
          noteSeen();
          if (isPlaced) older.onScroll();
        }}
        onWheel={({ deltaY }) => isPlaced && deltaY < 0 && older.onScroll()} // at the very top nothing scrolls any more
      >
        {messages.length > 0 && <div className="flex-1" />}
        {!(room.isClosed && messages.length === 0) && <Beginning older={older} isEmpty={messages.length === 0} />}
        <LongList
          handle={list}
          label="Messages"
          items={items}
          rowHeight={60}
          isMeasured
          headingOf={headingOf}
          wholeUpTo={100 + items.length - messages.length}
          box={box}
          isFromEnd
        >
          {drawItem}
        </LongList>
        <div className="flex-none pt-1.5 pb-1">
          <TypingIndicator typingUsers={typingUsers} />
        </div>
        <div ref={end} className="flex-none" />
      </div>
      <NewestMessage messages={messages} />
      {isFar && isPlaced && (
        <button
          type="button"
          className="tlm-btn btn-secondary absolute bottom-2 left-1/2 z-2 h-7 -translate-x-1/2 rounded-full px-3.5 text-12 shadow-pop"
          onClick={() => list.current!.scrollToEnd(distanceToEnd(box!) < GLIDES ? glide() : 'auto')}
        >
          Jump to latest ↓
        </button>
      )}
      {(isLoading || (messages.length > 0 && !isPlaced)) && <MessagePlaceholders isLoading={isLoading} />}
    </div>
  );
}

const glide = () => (matchMedia('(prefers-reduced-motion: reduce)').matches ? 'auto' : 'smooth');
const distanceToEnd = (box: HTMLElement) => box.scrollHeight - box.scrollTop - box.clientHeight;

const HEADINGS: Readonly<Record<ChatItem['kind'], Heading | undefined>> = {
  day: { height: 32, isPinned: true },
  divider: { height: 24 },
  message: undefined,
};
const headingOf = ({ kind }: ChatItem) => HEADINGS[kind];

interface ItemProps extends Required<Pick<MessageListProps, 'Row'>> {
  readonly item: ChatItem;
}

function Item({ item, Row }: ItemProps) {
  switch (item.kind) {
    case 'day':
      return <p className="tlm-day-band">{item.label}</p>;
    case 'divider':
      return <p className="tlm-new-messages">New Messages</p>;
    case 'message':
      return <Row {...item} />;
  }
}

interface BeginningProps {
  readonly older: ReturnType<typeof useOlderPages>;
  readonly isEmpty: boolean;
}

/** What stands above the messages. It keeps its height, so that they stay in place. */
function Beginning({ older, isEmpty }: BeginningProps) {
  const className = 'h-8 flex-none pt-3 text-center text-11 text-ink-3';
  if (older.isLoading) return <p className={className}>Loading earlier messages…</p>;
  if (older.hasOlder) {
    return (
      <button type="button" className={`${className} hover:text-ink`} onClick={older.load}>
        Earlier messages…
      </button>
    );
  }
  if (isEmpty) return <p className="tlm-empty my-auto py-0 text-12">No messages yet. Start the conversation!</p>;
  return <p className={className}>Beginning of this conversation</p>;
}
