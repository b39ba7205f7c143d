import { isSameRoom } from '#components/chat/list/isSameRoom.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { serverNow } from '#core/lib/time.ts';
import type { ChatEvent } from '#core/realtime/events.ts';
import type { ChatMessageType, RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

/** Who gets a live message, and what they are looking at. */
export interface Recipient {
  readonly companyUserId: number;
  readonly companyId: number;
  /** The room that is open, when it is one of this chat. */
  readonly shownRoom?: RoomId | undefined;
}

interface Counted {
  readonly chat: ChatEntry;
  /** It is one more unread message. */
  readonly isNew: boolean;
}

const WRITTEN: readonly (ChatMessageType | null | undefined)[] = [null, undefined, 'image', 'file'];

/** Whether somebody wrote a message; all others tell of a change, and are never unread. */
export const isWritten = ({ type }: Pick<ChatEvent, 'type'>) => WRITTEN.includes(type);

/** The entry of a task's or project's chat once a message has come. What the recipient wrote or sees is not unread. */
export function afterMessage(chat: ChatEntry, event: ChatEvent, recipient: Recipient): Counted {
  const { companyUserId, companyId, shownRoom } = recipient;
  const room = event.room_type ?? event.roomType;
  const time = event.created_at || serverNow();
  const counts = ownCounts(event, companyUserId);
  const isQuiet = counts?.message_is_quiet === true;
  /** Nothing is unread there: the recipient does not follow the chat. */
  const isElsewhere =
    counts && (isQuiet ? counts.task_has_quiet_unread === false : counts.task_num_unread_messages === 0);
  const isSeen =
    isElsewhere ||
    sameId(event.company_user_id, companyUserId) ||
    !isWritten(event) ||
    (room !== undefined && shownRoom !== undefined && isSameRoom(room, shownRoom, chat, companyId));
  const isNew = !isSeen && !isQuiet;

  const add = (byRoom: ChatEntry['unread_by_room'], isCounted: boolean) =>
    isCounted && room !== undefined ? { ...byRoom, [room]: (byRoom?.[room] ?? 0) + 1 } : (byRoom ?? {});
  const quiet_by_room = add(chat.quiet_by_room, !isSeen && isQuiet);
  const rooms = chat.active_rooms ?? [];
  const isFirstThere = room !== undefined && isWritten(event) && !rooms.some((one) => sameId(one, room));
  return {
    isNew,
    chat: {
      ...chat,
      last_message_at: time,
      num_unread_messages: (chat.num_unread_messages ?? 0) + (isNew ? 1 : 0),
      unread_by_room: add(chat.unread_by_room, isNew),
      has_quiet_unread: Object.values(quiet_by_room).some((count) => count > 0) || (!isSeen && isQuiet),
      quiet_by_room,
      ...(room !== undefined && { last_message_at_by_room: { ...chat.last_message_at_by_room, [room]: time } }),
      ...(isFirstThere && { active_rooms: [...rooms, room] }),
    },
  };
}

/** The same for the chat of a task, which may not be listed yet. */
export function afterTaskMessage(chat: ChatEntry | undefined, event: ChatEvent, recipient: Recipient): Counted {
  const { task_id: id = '', project_id, task_title: title = event.title, task_status: status } = event;
  const { chat: next, isNew } = afterMessage(chat ?? { id }, event, recipient);
  return {
    isNew,
    chat: {
      ...next,
      ...(project_id !== undefined && { project_id }),
      ...(title !== undefined && { title }),
      ...(status !== undefined && { status }),
      ...(event.id !== undefined && { last_task_message_id: event.id }),
      is_system: event.is_system ?? next.is_system ?? false,
      system_type: event.system_type ?? null,
      last_task_message_created_at: next.last_message_at ?? null,
    },
  };
}

/** What the event says of somebody's unread messages. */
export function ownCounts({ total_unread_messages_list: counts }: ChatEvent, companyUserId: Id) {
  return Object.values(counts ?? {}).find((row) => sameId(row.company_user_id, companyUserId));
}
