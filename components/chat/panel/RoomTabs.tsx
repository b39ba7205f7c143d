/*
 * Draws a row with a tab for each room, and a pin button before it where pinning is offered. It
 * keeps no state: choosing and pinning go to the callbacks, and the tabs change when the props do.
 * The tab list is an empty element that claims the tabs by their ids, because the pins stand
 * between them and do not belong in it.
 */
import { Pin } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { present } from '#core/lib/clock.ts';
import type { RoomId } from '#core/records/chat.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { timeOf } from '../message/timeOf.ts';
import { TypingDots } from '../typing/TypingDots.tsx';
import type { ChatPanelProps } from './chatPanelProps.ts';

/** Milliseconds. */
const WEEK = 7 * 86_400_000;

interface RoomTabsProps extends Pick<ChatPanelProps, 'pinnedRoomTypes' | 'onPinTab'> {
  readonly rooms: readonly ChatRoom[];
  /**
   * Compared by identity, so it has to be one of the records in `rooms`. With an equal copy no tab
   * would be selected, and the open room would show news as well.
   */
  readonly shown: ChatRoom;
  readonly onChoose: (room: RoomId) => void;
  /** Draws what stands with the name of a room: what is new there, unless told. */
  readonly children?: (room: ChatRoom) => ReactNode;
}

/** The rooms of a chat, with what is new in those that are not on show. */
export function RoomTabs({ rooms, shown, onChoose, pinnedRoomTypes, onPinTab, children }: RoomTabsProps) {
  const id = useId();
  // Serves both the tabs and the `aria-owns` of their list, which have to agree. The `useId` part
  // keeps two panels on one page apart, even when their room types are the same.
  const tabId = (room: ChatRoom) => `${id}-${room.roomType}`;
  return (
    <div role="presentation" className="tlm-rooms" onKeyDown={(event) => moveFocus(event)}>
      {/* The pins between the tabs are none. */}
      <span role="tablist" aria-label="Rooms" aria-owns={rooms.map(tabId).join(' ')} />
      {rooms.map((room) => {
        // The set holds text, so room 101 is looked up as "101".
        const isPinned = pinnedRoomTypes?.has(String(room.roomType)) ?? false;
        return (
          <span key={room.roomType} role="presentation" className="tlm-room">
            {onPinTab && (
              <HoverTooltip text={isPinned ? 'Unpin this tab' : 'Pin this tab so it stays in the drawer'}>
                <button
                  type="button"
                  className="tlm-room-pin"
                  aria-label={`Pin ${room.name}`}
                  aria-pressed={isPinned}
                  onClick={() => onPinTab(room.roomType, !isPinned)}
                >
                  <Pin className="tlm-i tlm-i-14" />
                </button>
              </HoverTooltip>
            )}
            <button
              type="button"
              role="tab"
              id={tabId(room)}
              aria-selected={room === shown}
              title={room.name}
              onClick={() => onChoose(room.roomType)}
            >
              <span className="max-w-28 truncate">{room.name}</span>
              {children ? children(room) : room !== shown && <News room={room} />}
            </button>
          </span>
        );
      })}
    </div>
  );
}

/**
 * One mark at most stands for messages, the strongest first: the unread count, then the dot for
 * bots, then the dot for recent talk. With 120 unread the badge reads "99+" while its title gives
 * 120. The typing dots are independent of these and may stand beside any of them.
 */
function News({ room: { messages, unreadCount = 0, quietCount = 0, typingUsers = [] } }: { readonly room: ChatRoom }) {
  // A function, so that the messages are searched only when both counts are zero. Messages that
  // have a `type` do not count, and one that is exactly seven days old still does.
  const isRecent = () => messages.some((message) => !message.type && present() - timeOf(message) <= WEEK);
  return (
    <>
      {unreadCount > 0 ? (
        <span className="tlm-count" title={`${unreadCount} unread`}>
          {unreadCount > 99 ? '99+' : unreadCount}
        </span>
      ) : quietCount > 0 ? (
        <span className="tlm-room-dot text-primary-ink" role="img" aria-label="New from a bot" title="New from a bot" />
      ) : (
        isRecent() && <span className="tlm-room-dot text-field" />
      )}
      {typingUsers.length > 0 && (
        <span title={`${typingUsers.map(({ userName }) => userName).join(', ')} typing...`}>
          <TypingDots />
        </span>
      )}
    </>
  );
}
