/*
 * Draws one row of the chat list: the star, the mark, the title and what is going on in the chat.
 * A click on the row hands the entry to `openChat` with the store, while the star asks the server
 * on its own and reports the outcome to the list through `onPinToggle`. The row keeps only passing
 * state, the flash of a new message and the wait for an answer; whether it is pinned is for the
 * list to say. An entry may stand for a single room, whose number then goes along with the pin.
 */
import './chats.css';
import { Star } from 'lucide-react';
import { memo, useContext, useEffect, useState } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { TaskUser } from '#core/records/task.ts';
import { toggleChatPin } from '#core/services/pinnedChats.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { TypingUser } from '../chatRoom.ts';
import { TypingDots } from '../typing/TypingDots.tsx';
import { chatIdOf } from './chatIdOf.ts';
import { ChatMark } from './ChatMark.tsx';
import { chatTitle, firstWord } from './chatTitle.ts';
import { openChat } from './openChat.ts';
import { useChatHighlight } from './useChatHighlight.ts';
import { useHasUnsent } from './useHasUnsent.ts';

interface ChatListItemProps {
  readonly chat: ChatEntry;
  /**
   * The star does not change by itself after a click: the list has to pass the new value once
   * `onPinToggle` was called.
   */
  readonly isPinned?: boolean;
  /** After the server has taken the change. */
  readonly onPinToggle?: (type: string, id: Id, pinned: boolean, room?: RoomId) => void;
  /**
   * `memo` compares by identity, so a new array renders the row again even when the same people
   * are typing.
   */
  readonly typingUsers?: readonly TypingUser[];
}

/**
 * One shared list, so that a missing prop does not make a new array on each render.
 */
const NOBODY: readonly TypingUser[] = [];

/** One chat, or one room of it, in a list of chats. */
export const ChatListItem = memo(function ChatListItem({
  chat,
  isPinned = false,
  onPinToggle,
  typingUsers = NOBODY,
}: ChatListItemProps) {
  const store = useContext(StoreContext)!;
  const highlight = useChatHighlight(chat);
  const isNew = useIsNew(lastMessageAt(chat));
  const hasUnsent = useHasUnsent(chat);
  const title = chatTitle(chat);
  // A missing count is 0. The mark for a bot's messages shows only at 0, so counted messages take
  // its place.
  const unread = chat.num_unread_messages ?? 0;
  // Only the first one is named and the rest are counted: three people typing give "Priya +2".
  const [typist] = typingUsers;

  const look = [
    highlight === 'open' && 'is-open',
    highlight === 'beside' && 'is-beside',
    unread > 0 && 'is-unread',
    isNew && 'chat-sidebar-bumped',
  ];
  return (
    <div className={`tlm-chat-row ${look.filter(Boolean).join(' ')}`}>
      <Pin chat={chat} title={title} isPinned={isPinned} hasUnread={unread > 0} onPinToggle={onPinToggle} />
      <button
        type="button"
        className="tlm-chat-open"
        aria-current={highlight === 'open' || undefined}
        onClick={() => openChat(store, chat)}
      >
        <ChatMark chat={chat} />
        <span className="min-w-0 flex-1">
          <span className="block truncate" title={title}>
            {title}
          </span>
          {chat.matched_message && (
            <small className="block truncate text-11 font-normal text-ink-3" title={chat.matched_message}>
              {chat.matched_message}
            </small>
          )}
        </span>
        {typist && (
          <span className="tlm-chat-aside">
            {firstWord(typist.userName)}
            {typingUsers.length > 1 && ` +${typingUsers.length - 1}`} <TypingDots />
            <span className="tlm-sr"> typing</span>
          </span>
        )}
        {hasUnsent && <span className="tlm-chat-aside text-danger-ink">Not sent</span>}
        {chat._room_label && <span className="tlm-chat-aside">{chat._room_label}</span>}
        {unread > 0 && (
          <span className="tlm-count" title={`${unread} unread`}>
            {unread}
            <span className="tlm-sr"> unread</span>
          </span>
        )}
        {unread === 0 && chat.has_quiet_unread && (
          <HoverTooltip text="New from a bot" className="tlm-chat-bot">
            <span role="img" aria-label="New from a bot" />
          </HoverTooltip>
        )}
      </button>
    </div>
  );
});

interface PinProps extends Pick<ChatListItemProps, 'chat' | 'onPinToggle'> {
  readonly title: string;
  readonly isPinned: boolean;
  readonly hasUnread: boolean;
}

/** The star of a pinned chat, and of a task that is planned for a day; the others show theirs under the pointer. */
function Pin({ chat, title, isPinned, hasUnread, onPinToggle }: PinProps) {
  // An entry without a kind is a task. `room` stays undefined for a row of the whole chat and is
  // passed on like that.
  const { chat_type: type = 'task', _room_type: room } = chat;
  // Not always the id of the entry: an invoice chat 12 of invoice 1012 is pinned as 1012.
  const id = chatIdOf(chat);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  // The kind is checked first, as an invoice or project could share its id with a task. Until the
  // user is loaded, `me` is undefined and the key matches no one's plan.
  const isPlanned = useSelect('taskUsers', (rows) => type === 'task' && plans(rows).has(`${me} ${id}`));
  // Only the look of the star. The label and the failure text go by `isPinned`, so a task that is
  // planned but not pinned still offers "Pin".
  const isStarred = isPinned || isPlanned;
  const [isBusy, setIsBusy] = useState(false);

  async function toggle() {
    // React renders between two clicks, so the second click of a double click already finds
    // `isBusy` set. Without this the second toggle would undo the first.
    if (isBusy) return;
    setIsBusy(true);
    const answer = await toggleChatPin(type, id, room);
    setIsBusy(false);
    // The new state is the one the server gives, not the opposite of `isPinned`, which may be out
    // of date by then.
    if (answer.success) onPinToggle?.(type, id, answer.pinned, room);
    else toastFailure(answer, `${title} couldn't be ${isPinned ? 'unpinned' : 'pinned'}.`);
  }

  return (
    <button
      type="button"
      className={`tlm-chat-star ${isStarred ? 'is-starred' : ''}`}
      aria-label={`${isPinned ? 'Unpin' : 'Pin'} ${title}`}
      aria-busy={isBusy}
      onClick={() => void toggle()}
    >
      <Star className="tlm-i tlm-i-14" />
      {hasUnread && <i />}
    </button>
  );
}

/** Who has planned which task for a day. */
const plans = memoizeByList((rows: readonly TaskUser[]) => {
  const planned = rows.filter(({ next_work_day }) => next_work_day);
  // The key must be spelled as in `Pin`: person, space, task. As text, the ids 5 and "5" are the
  // same.
  return new Set(planned.map(({ company_user_id, task_id }) => `${company_user_id} ${task_id}`));
});

/** A row that stands for one room tells of that room alone. */
const lastMessageAt = (chat: ChatEntry) =>
  chat._expanded_key ? chat._room_last_message_at : chat.last_message_at || chat.last_task_message_created_at;

const NEW_MS = 1200;

/** Whether a message has just come: the time of the last one has changed from one to another. */
function useIsNew(lastMessageAt: string | null | undefined): boolean {
  // Starts with the current time, so a row does not flash when it first appears.
  const [seen, setSeen] = useState(lastMessageAt);
  const [isNew, setIsNew] = useState(false);
  // Set while rendering, so React renders again at once and the old look is never painted. `seen`
  // is then equal, which ends the loop.
  if (seen !== lastMessageAt) {
    setSeen(lastMessageAt);
    // From 08:00 to 08:01 is a new message. From nothing to 08:00 is not: the time may just have
    // been loaded.
    setIsNew(Boolean(seen && lastMessageAt));
  }
  // Each new time starts the wait afresh. If a second message comes after 800 ms, the first timer
  // is cleared and the flash ends at 2000 ms, not at 1200.
  useEffect(() => {
    const timer = setTimeout(() => setIsNew(false), NEW_MS);
    return () => clearTimeout(timer);
  }, [lastMessageAt]);
  return isNew;
}
