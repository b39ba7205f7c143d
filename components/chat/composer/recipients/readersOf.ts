import { isGuest } from '#components/people/isGuest.ts';
import { sameId } from '#core/lib/sameId.ts';
import { AI_ROOM } from '#core/records/chat.ts';
import type { ChatPerson, ChatRoom } from '../../chatRoom.ts';

/** The last of the rooms in which companies talk. One room alone is nobody's client side. */
export function clientRoomOf(rooms: readonly ChatRoom[]): ChatRoom | undefined {
  const companyRooms = rooms.filter(({ isTicket, roomType }) => !isTicket && !sameId(roomType, AI_ROOM));
  return companyRooms.length > 1 ? companyRooms.at(-1) : undefined;
}

/** Up to the one on show: who reads a room reads those after it as well. */
export function roomsUpTo(rooms: readonly ChatRoom[], room: ChatRoom): readonly ChatRoom[] {
  return rooms.slice(0, rooms.findIndex(({ roomType }) => sameId(roomType, room.roomType)) + 1);
}

/** Tells of people whether they can read a room that doesn't name them: those of its companies, and guests on the client's side. */
export function readersOf(rooms: readonly ChatRoom[], room: ChatRoom): (person: ChatPerson) => boolean {
  const reached = roomsUpTo(rooms, room);
  const companies = new Set(reached.filter(({ isTicket }) => !isTicket).map(({ roomType }) => String(roomType)));
  const clientRoom = clientRoomOf(rooms);
  const hasGuests = room.isTicket || (clientRoom !== undefined && reached.includes(clientRoom));
  return (person) => (isGuest(person) ? hasGuests : companies.has(String(person.company_id)));
}
