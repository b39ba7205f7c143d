import { sameId } from '#core/lib/sameId.ts';
import type { ChatRoom } from '../chatRoom.ts';
import type { ChatViewer } from '../chatViewer.ts';

/** Whether in a room of a chat the person's own company talks; guests have one room alone. */
export function isOwnRoom(room: ChatRoom, rooms: readonly ChatRoom[], { companyId, isGuest }: ChatViewer): boolean {
  if (isGuest) return room === rooms[0];
  // The first one: room 1 of an invoice is its client's, also for company 1.
  return room === rooms.find(({ roomType }) => [0, 'internal', companyId].some((own) => sameId(own, roomType)));
}
