/*
 * Works out who receives a message in a room and whether it notifies them, then sorts them by
 * importance. Readers are the users named in the rooms up to this one, together with the project
 * members whom readersOf admits. Grouping comes afterwards and relies on that order, since it
 * joins only neighbours.
 */
import { isGuest } from '#components/people/isGuest.ts';
import { uniqueById } from '#components/people/uniqueById.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatType } from '#core/records/chat.ts';
import type { ChatPerson, ChatRoom } from '../../chatRoom.ts';
import { clientRoomOf, readersOf, roomsUpTo } from './readersOf.ts';

export interface Recipient extends ChatPerson {
  /** The message makes itself known to them, whether or not it mentions them. */
  readonly isNotified: boolean;
}

interface Audience {
  readonly entityType: ChatType;
  readonly rooms: readonly ChatRoom[];
  readonly room: ChatRoom;
  readonly projectMembers: readonly ChatPerson[];
  readonly viewerId: number;
}

const TASK_ROLES = ['assigned', 'owner', 'manager', 'reviewer'];
const hasTaskRole = ({ task_role }: ChatPerson) => TASK_ROLES.includes(task_role ?? '');

/** Whom a message in a room reaches, those that it concerns most first. */
export function recipients({ entityType, rooms, room, projectMembers, viewerId }: Audience): readonly Recipient[] {
  const canRead = readersOf(rooms, room);
  const inRooms = roomsUpTo(rooms, room).flatMap(({ users }) => users);
  const named = new Set(inRooms.map(({ id }) => id));
  // Users named in a room needn't pass canRead. The viewer is left out except in a ticket.
  const people = uniqueById([...inRooms, ...projectMembers.filter(canRead)]).filter(
    (person) => person.name && person.status === 'active' && (room.isTicket || person.id !== viewerId),
  );

  // Muting goes before all else. Outside projects, a role isn't enough: one of the rooms reached
  // must also name the person.
  const isNotified = (person: ChatPerson) => {
    if (person.notify_messages === false) return false;
    if (entityType === 'project') return !person._isNonMemberAdmin;
    return named.has(person.id) && (hasTaskRole(person) || person.user_role === 'admin');
  };

  // Compared by identity, so the room has to be an element of rooms, not a copy.
  const isClientSide = room === clientRoomOf(rooms);
  /** From the most to the least important. */
  const firsts: readonly ((person: ChatPerson) => boolean)[] = [
    ({ id }) => Boolean(room.isTicket) && sameId(id, room.ticketCreatorId),
    (person) => isClientSide && isGuest(person),
    (person) => isGuest(person) || sameId(person.company_id, room.roomType),
    (person) => hasTaskRole(person) && person.notify_messages !== false,
  ];
  // Reads the rules as binary digits, the first one highest: a guest in the client's room gets
  // 0110, which is 6, and outranks a task owner from elsewhere with 0001. Equal weights keep their
  // order, as the sort is stable.
  const weight = (person: ChatPerson) => firsts.reduce((sum, isFirst) => sum * 2 + (isFirst(person) ? 1 : 0), 0);
  return people.map((person) => ({ ...person, isNotified: isNotified(person) })).sort((a, b) => weight(b) - weight(a));
}

/** Neighbours of the same company; guests are one group, whatever their companies. */
export function groupByCompany(people: readonly Recipient[]): readonly (readonly Recipient[])[] {
  const companyOf = (person: Recipient) => (isGuest(person) ? 'guests' : person.company_id);
  const groups: Recipient[][] = [];
  for (const person of people) {
    const last = groups.at(-1);
    if (last && companyOf(last[0]!) === companyOf(person)) last.push(person);
    else groups.push([person]);
  }
  return groups;
}
