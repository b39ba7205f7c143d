import { beginsWord } from '#components/people/beginsWord.ts';
import { uniqueById } from '#components/people/uniqueById.ts';
import { foldText } from '#core/lib/foldText.ts';
import type { ChatPerson, ChatRoom } from '../../chatRoom.ts';
import { readersOf, roomsUpTo } from '../recipients/readersOf.ts';

/** Who can be mentioned in a room: only people who can read it, those that it concerns most first. */
export function mentionCandidates(
  people: readonly ChatPerson[],
  rooms: readonly ChatRoom[],
  room: ChatRoom,
): readonly ChatPerson[] {
  const canRead = readersOf(rooms, room);
  const named = new Set(roomsUpTo(rooms, room).flatMap(({ users }) => users.map(({ id }) => id)));
  const members = new Set(room.users.map(({ id }) => id));
  const rank = ({ id, _mentionRank = 99 }: ChatPerson) => _mentionRank * 2 + (members.has(id) ? 0 : 1);
  return uniqueById(people)
    .filter((person) => person.name && person.status === 'active')
    .filter((person) => rooms.length < 2 || named.has(person.id) || canRead(person))
    .sort((a, b) => rank(a) - rank(b) || a.name.localeCompare(b.name));
}

const MOST = 15;

/** Those whose name has the typed letters in it, at the beginning of a word before all others. */
export function findCandidates(candidates: readonly ChatPerson[], query: string): readonly ChatPerson[] {
  const sought = foldText(query);
  const found = candidates.filter(({ name }) => foldText(name).includes(sought));
  return found.sort((a, b) => Number(beginsWord(b.name, query)) - Number(beginsWord(a.name, query))).slice(0, MOST);
}
