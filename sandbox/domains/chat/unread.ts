import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { SettingsRecords } from '../settings/settingsRecords.ts';
import { isOfChat } from './chatPlaces.ts';
import type { Chat, ChatRecords, ChatRoom, MessageRow } from './chatRecords.ts';

type Chats = Pick<ChatRecords, 'messages' | 'chatPlaces'>;
type Preferences = Pick<SettingsRecords, 'preferences'>;
type Person = Pick<CompanyUserRow, 'id' | 'name'>;

/** What others wrote since the person last looked, in the rooms that he or she follows. */
export function unreadMessages({ messages, chatPlaces }: Chats, me: Person): MessageRow[] {
  const fromOthers = messages.filter(
    (message) => message.type === null && message.deleted_at === null && message.company_user_id !== me.id,
  );
  if (fromOthers.length === 0) return []; // as for most tasks
  const followed = chatPlaces.filter((place) => place.company_user_id === me.id && place.follows);
  const lastSeen = new Set(followed.map((place) => place.last_seen_message_id));
  const sentAt = new Map(messages.filter(({ id }) => lastSeen.has(id)).map(({ id, timestamp }) => [id, timestamp]));
  const seen = new Map(followed.map((place) => [roomKey(place), sentAt.get(place.last_seen_message_id ?? '') ?? 0]));
  const alsoRead = new Set(followed.flatMap((place) => place.also_read ?? []));
  return fromOthers.filter(
    (message) => !alsoRead.has(message.id) && message.timestamp > (seen.get(roomKey(message)) ?? Infinity),
  );
}

/** A bot's message shows a dot and is not counted, unless it mentions the person or the person wants it to. */
export function isQuiet(message: MessageRow, { preferences }: Preferences, me: Person): boolean {
  if (!message.is_bot || message.message.includes(`@${me.name}`)) return false;
  return !preferences.find((row) => row.company_user_id === me.id)?.bot_messages_notify;
}

/** Of all chats. Tickets have a number of their own. */
export function countUnread(records: Chats & Preferences, me: Person): number {
  return unreadMessages(records, me).filter(
    (message) => message.room_type !== SUPPORT_ROOM && !isQuiet(message, records, me),
  ).length;
}

/** What somebody has not read of a chat. Rooms without anything new are left out. */
export interface UnreadChat {
  readonly num_unread_messages: number;
  readonly unread_by_room: Readonly<Record<string, number>>;
  readonly has_quiet_unread: boolean;
  readonly quiet_by_room: Readonly<Record<string, number>>;
}

/** Looks through all chats once; gives what is unread in one of them. */
export function unreadByChat(records: Chats & Preferences, me: Person): (chat: Chat) => UnreadChat {
  const unread = unreadMessages(records, me).map((row) => ({ ...row, isQuiet: isQuiet(row, records, me) }));
  return (chat) => {
    const here = unread.filter(isOfChat(chat));
    const quiet = here.filter((row) => row.isQuiet);
    const counted = here.filter((row) => !row.isQuiet);
    return {
      num_unread_messages: counted.length,
      unread_by_room: countRooms(counted),
      has_quiet_unread: quiet.length > 0,
      quiet_by_room: countRooms(quiet),
    };
  };
}

function countRooms(messages: readonly Pick<MessageRow, 'room_type'>[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const { room_type } of messages) counts[room_type] = (counts[room_type] ?? 0) + 1;
  return counts;
}

/** Changes by others to tasks that the person follows, since he or she last looked at the task. */
export function unreadActivity({ messages, chatPlaces }: Chats, me: Person): MessageRow[] {
  const sentAt = new Map(messages.map((message) => [message.id, message.timestamp]));
  const seen = new Map<string, number>();
  for (const place of chatPlaces) {
    if (place.chat_type !== 'task' || place.company_user_id !== me.id || !place.follows) continue;
    const time = sentAt.get(place.last_seen_message_id ?? '') ?? 0;
    seen.set(place.chat_id, Math.max(time, seen.get(place.chat_id) ?? 0));
  }
  return messages.filter(
    (message) =>
      message.type === 'task_updated' &&
      message.company_user_id !== me.id &&
      message.timestamp > (seen.get(message.chat_id) ?? Infinity),
  );
}

const roomKey = (room: ChatRoom) => `${room.chat_type} ${room.chat_id} ${room.room_type}`;
