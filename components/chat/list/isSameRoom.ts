import { type Id, sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { roomSide } from './roomLabel.ts';

/** Whether two rooms of a chat are one line of the lists: room 0 is that of one's own company. */
export function isSameRoom(one: RoomId, other: RoomId, chat: ChatEntry, ownCompanyId: Id | undefined): boolean {
  if (sameId(one, other)) return true;
  const side = roomSide(one, chat, ownCompanyId);
  return side !== 'other' && side === roomSide(other, chat, ownCompanyId);
}
