import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call } from '../../../call.ts';
import { serverTime } from '../../../clock.ts';
import type { Chat, MessageRow } from '../chatRecords.ts';
import { type UnreadChat, unreadByChat } from '../unread.ts';

/** What has been said in one chat, in the rooms that somebody may read. */
export interface Talk {
  /** Oldest first, without what was deleted and lines that only tell of a change. */
  readonly messages: readonly MessageRow[];
  /** What the lists say of it. */
  readonly news: UnreadChat & {
    readonly last_message_at: string | null;
    readonly last_message_at_by_room: Readonly<Record<string, string>>;
    /** Where people have talked. */
    readonly active_rooms: readonly number[];
  };
}

const keyOf = ({ chat_type, chat_id }: Chat) => `${chat_type} ${chat_id}`;

/**
 * Looks through all messages once; gives what somebody may read of one chat. Tickets are left out: they have a place and
 * a number of their own.
 */
export function talks({ records, me }: Pick<Call, 'records' | 'me'>) {
  const byChat = new Map<string, MessageRow[]>();
  for (const message of records.messages) {
    if (message.deleted_at || message.type === 'task_updated' || message.room_type === SUPPORT_ROOM) continue;
    const rows = byChat.get(keyOf(message)) ?? [];
    rows.push(message);
    byChat.set(keyOf(message), rows);
  }
  const unreadIn = unreadByChat(records, me);

  return (chat: Chat, mayRead: (room: number) => boolean): Talk => {
    const messages = (byChat.get(keyOf(chat)) ?? [])
      .filter(({ room_type }) => mayRead(room_type))
      .sort((a, b) => a.timestamp - b.timestamp);
    const { unread_by_room, quiet_by_room } = unreadIn(chat);
    const readable = (counts: Readonly<Record<string, number>>) =>
      Object.entries(counts).filter(([room]) => Number(room) !== SUPPORT_ROOM && mayRead(Number(room)));
    const unread = readable(unread_by_room);
    const quiet = readable(quiet_by_room);
    const last = messages.at(-1);
    return {
      messages,
      news: {
        num_unread_messages: unread.reduce((sum, [, count]) => sum + count, 0),
        unread_by_room: Object.fromEntries(unread),
        has_quiet_unread: quiet.length > 0,
        quiet_by_room: Object.fromEntries(quiet),
        last_message_at: last ? sentAt(last) : null,
        last_message_at_by_room: Object.fromEntries(messages.map((row) => [row.room_type, sentAt(row)])),
        active_rooms: [...new Set(messages.filter(({ type }) => type === null).map(({ room_type }) => room_type))],
      },
    };
  };
}

const sentAt = ({ timestamp }: MessageRow) => serverTime(new Date(timestamp));
