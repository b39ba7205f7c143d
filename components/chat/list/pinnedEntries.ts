import { colorForId } from '#core/lib/colors.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { ChatEntry, PinnedChat } from '#core/records/chatEntry.ts';
import { chatIdOf } from './chatIdOf.ts';
import { chatKey } from './chatKey.ts';
import { isSameRoom } from './isSameRoom.ts';
import { roomLabel } from './roomLabel.ts';

const ORDER: Readonly<Record<PinnedChat['chat_type'], number>> = {
  direct: 0,
  group: 1,
  project: 2,
  invoice: 3,
  task: 4,
  timer: 4,
};

/** A pin whose count did not change keeps its entry, so that its row is not drawn again. */
const known = new WeakMap<PinnedChat, ChatEntry>();

/** The starred chats and rooms as rows, in their order. `chats` are all lists that are loaded: their counts are newer. */
export function pinnedEntries(
  pins: readonly PinnedChat[],
  chats: readonly ChatEntry[],
  ownCompanyId: number | undefined,
): readonly ChatEntry[] {
  if (pins.length === 0) return [];
  const listed = new Map(chats.map((chat) => [chatKey(chat.chat_type ?? 'task', chatIdOf(chat)), chat]));
  const lastAt = (pin: PinnedChat) => pin.last_task_message_created_at || pin.updated_at || '';
  return pins
    .toSorted((a, b) => ORDER[a.chat_type] - ORDER[b.chat_type] || compare(lastAt(b), lastAt(a)))
    .map((pin) => {
      const chat = listed.get(chatKey(pin.chat_type, pin.chat_id));
      const entry = pinnedEntry(pin, chat, ownCompanyId);
      const last = known.get(pin);
      if (last && isEqualObject(last, entry)) return last;
      known.set(pin, entry);
      return entry;
    });
}

const compare = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0);

function pinnedEntry(pin: PinnedChat, listed: ChatEntry | undefined, ownCompanyId: number | undefined): ChatEntry {
  const { chat_id, room_type, participants, updated_at: _updated, ...shown } = pin;
  const hasRooms = pin.chat_type === 'task' || pin.chat_type === 'project';
  return {
    ...(listed && onlyListed(pin.chat_type, listed)),
    ...shown,
    id: chat_id,
    ...(listed?.project_id && { project_id: listed.project_id }),
    ...(pin.chat_type !== 'direct' && pin.chat_type !== 'group' && { [`${pin.chat_type}_id`]: chat_id }),
    ...(participants && {
      participants: participants.map((one) => ({ ...one, color: one.color || colorForId(one.id) })),
    }),
    num_unread_messages: pinnedUnreadCount(pin, listed, ownCompanyId),
    ...(room_type !== null && {
      _room_type: room_type,
      _room_label: hasRooms ? roomLabel(room_type, pin, ownCompanyId) : null,
    }),
  };
}

/** What a pin doesn't say of its chat, so that it reads there as in its own list. */
function onlyListed(type: PinnedChat['chat_type'], listed: ChatEntry): Partial<ChatEntry> {
  const { status, start_date, end_date, duration, restarted_at, owner_name, owner_color, project_color } = listed;
  if (type === 'invoice') return { status, start_date, end_date };
  if (type === 'timer') return { status, duration, restarted_at, owner_name, owner_color, project_color };
  return {};
}

/** The number on a starred row: that of its room, or of the whole chat. `listed` is the same chat in its own list. */
function pinnedUnreadCount({ room_type, num_unread_messages }: PinnedChat, listed?: ChatEntry, ownCompanyId?: number) {
  if (!listed) return num_unread_messages ?? 0;
  if (room_type === null || !listed.unread_by_room) return listed.num_unread_messages ?? 0;
  return Object.entries(listed.unread_by_room)
    .filter(([room]) => isSameRoom(room, room_type, listed, ownCompanyId))
    .reduce((sum, [, count]) => sum + count, 0);
}
