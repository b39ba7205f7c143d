/*
 * Checks who can be mentioned in a room, whom a message there reaches and notifies, and how
 * mentions are read from a text. The cases share one small cast from three companies, whose roles,
 * mute setting and status each bring out a different rule. Ids are handed out in order of
 * creation, so the people have to be made before the rooms that name them.
 */
import { expect, test } from 'vitest';
import { AI_ROOM, type ChatType } from '#core/records/chat.ts';
import type { ChatPerson, ChatRoom } from '../../chatRoom.ts';
import { findCandidates, mentionCandidates } from '../suggestions/mentionCandidates.ts';
import { isMentioned, mentionedNames } from './mentionedNames.ts';
import { groupByCompany, recipients } from './recipients.ts';

const OWN = 1;
const PARTNER = 2;
const CLIENT = 3;

let lastId = 0;
const person = (name: string, company_id: number, fields: Partial<ChatPerson> = {}): ChatPerson => ({
  id: ++lastId,
  name,
  company_id,
  status: 'active',
  user_role: 'user',
  is_client_user: false,
  color: null,
  image_url: null,
  ...fields,
});

const mara = person('Mara Lindqvist', OWN, { task_role: 'owner' });
const theo = person('Theo Okafor', OWN, { user_role: 'admin' });
const muted = person('Ines Duarte', OWN, { task_role: 'assigned', notify_messages: false });
const partner = person('Zoë Lee', PARTNER, { _mentionRank: 0 });
const guest = person('Sam Whitfield', CLIENT, { user_role: 'guest_user' });
const former = person('Otto Frei', OWN, { status: 'inactive' });
/**
 * Holds Mara twice, the second time as a copy, so duplicates have to be found by id and not by
 * object.
 */
const everybody = [guest, theo, mara, muted, partner, former, { ...mara }];

const room = (roomType: number | string, ...users: readonly ChatPerson[]): ChatRoom => {
  return { roomType, name: String(roomType), messages: [], users };
};
const own = room(OWN, theo, mara);
const client = room(CLIENT);
/**
 * The AI room stands last but doesn't count as a company's room, so the client's room is still the
 * last of those.
 */
const rooms = [own, room(PARTNER), client, room(AI_ROOM)];

test.each([
  [
    'the only room',
    [room('internal')],
    0,
    ['Zoë Lee', 'Ines Duarte', 'Mara Lindqvist', 'Sam Whitfield', 'Theo Okafor'],
  ],
  ['the own room', rooms, 0, ['Mara Lindqvist', 'Theo Okafor', 'Ines Duarte']],
  ["the partner's", rooms, 1, ['Zoë Lee', 'Ines Duarte', 'Mara Lindqvist', 'Theo Okafor']],
  ["the client's", rooms, 2, ['Zoë Lee', 'Ines Duarte', 'Mara Lindqvist', 'Sam Whitfield', 'Theo Okafor']],
])('offers only who can read %s', (_name, all, at, names) => {
  expect(mentionCandidates(everybody, all, all[at]!).map(({ name }) => name)).toEqual(names);
});

test('finds people by any part of their name, without its accents', () => {
  expect(findCandidates(everybody, 'ZOE')).toEqual([partner]);
});

/**
 * Mara looks on and is therefore left out; brackets mark those who are reached but not notified.
 */
const reached = (entityType: ChatType, shown: ChatRoom) => {
  const people = recipients({ entityType, rooms, room: shown, projectMembers: everybody, viewerId: mara.id });
  return people.map(({ name, isNotified }) => (isNotified ? name : `(${name})`));
};

// In a task, Sam and Zoë can read along, but no room names them, so they aren't notified; in a
// project they are. Ines has muted messages, which holds in both.
test('tells whom a message reaches, and whom it notifies', () => {
  expect(reached('task', own)).toEqual(['Theo Okafor', '(Ines Duarte)']);
  expect(reached('task', client)).toEqual(['(Sam Whitfield)', 'Theo Okafor', '(Ines Duarte)', '(Zoë Lee)']);
  expect(reached('project', client)).toEqual(['Sam Whitfield', 'Theo Okafor', '(Ines Duarte)', 'Zoë Lee']);

  const ticket = { ...room('ticket'), isTicket: true, ticketCreatorId: String(mara.id) };
  const people = recipients({
    entityType: 'task',
    rooms: [own, ticket],
    room: ticket,
    projectMembers: everybody,
    viewerId: mara.id,
  });
  expect(people[0]!.name).toBe('Mara Lindqvist');
  // The weights are 9 for Mara as creator with a task role, 2 for the guest, and 0 for Theo and
  // Ines, who share a company and so form one group.
  expect(groupByCompany(people).map((group) => group.length)).toEqual([1, 1, 2]);
});

// A first name is enough to match the full one, and an "@" right after a letter is part of an
// address, not a mention.
test.each([
  ['@Theo Okafor and @Mara Lindqvist', ['theo okafor', 'mara lindqvist'], 'Mara Lindqvist'],
  ['Ask @zoë about it', ['zoë'], 'Zoë Lee'],
  ['Write to tom@theo.test', [], undefined],
])('%j mentions %j', (text, names, mentioned) => {
  expect(mentionedNames(text, everybody)).toEqual(names);
  if (mentioned) expect(isMentioned(mentioned, names)).toBe(true);
  expect(isMentioned('Ines Duarte', names)).toBe(false);
});
