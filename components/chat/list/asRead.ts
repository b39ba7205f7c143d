import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { isSameRoom } from './isSameRoom.ts';

/** The entry of a chat once the person has read one room of it, or all. The other rooms keep their counts. */
export function asRead(entry: ChatEntry, room?: RoomId, ownCompanyId?: number): ChatEntry {
  const others = (counts: Readonly<Record<string, number>> = {}) =>
    Object.entries(counts).filter(([other]) => room !== undefined && !isSameRoom(other, room, entry, ownCompanyId));
  const unread = others(entry.unread_by_room);
  const quiet = others(entry.quiet_by_room);
  return {
    ...entry,
    num_unread_messages: unread.reduce((sum, [, count]) => sum + count, 0),
    unread_by_room: Object.fromEntries(unread),
    has_quiet_unread: quiet.some(([, count]) => count > 0),
    quiet_by_room: Object.fromEntries(quiet),
  };
}
