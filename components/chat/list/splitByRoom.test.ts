/*
 * Shows how `splitByRoom` makes one or several lines of a chat, which label and count they carry,
 * and how they are sorted and kept. The first two tests go through `split`, which reduces a line
 * to its room, label and count. The last calls `splitByRoom` itself, because it compares the line
 * objects.
 */
import { expect, test } from 'vitest';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { splitByRoom } from './splitByRoom.ts';

const [OURS, OWNER, CLIENT] = [101, 150, 201];
const viewer = { companyId: OURS, isGuest: false };
const chat = (id: string, active_rooms: ChatEntry['active_rooms'], fields: Partial<ChatEntry> = {}): ChatEntry => ({
  id,
  client_company_id: CLIENT,
  owner_company_id: OWNER,
  owner_company_name: 'Northlight',
  ...(active_rooms && { active_rooms }),
  ...fields,
});
const split = (entry: ChatEntry, isGuest = false) =>
  splitByRoom([entry], 'last_task_message_created_at', { ...viewer, isGuest }).map((line) => [
    line._room_type,
    line._room_label,
    line.num_unread_messages,
  ]);

/**
 * Each sum tells which rooms went into it: 3 is room 0 with that of the own company, 7 is all of
 * them.
 */
const unread_by_room = { 0: 1, [OURS]: 2, [CLIENT]: 4 };
// With [0, 1], room 0 takes the number of the own company, and room 1 is the client's line with 0,
// since the count of 4 stands under 201.
test.each<[rooms: ChatEntry['active_rooms'], lines: unknown[]]>([
  [undefined, [[undefined, undefined, 7]]],
  [[CLIENT], [[CLIENT, 'Client', 4]]],
  // Room 0 and that of the own company are one line.
  [[0, OURS], [[undefined, undefined, 7]]],
  [
    [0, OURS, CLIENT],
    [
      [OURS, null, 3],
      [CLIENT, 'Client', 4],
    ],
  ],
  [
    [0, 1],
    [
      [OURS, null, 1],
      [1, 'Client', 0],
    ],
  ],
  // Rooms of the assistant and of strangers have no line.
  [
    [OURS, OWNER, -1, 999999, 777],
    [
      [OURS, null, 2],
      [OWNER, 'Northlight', 0],
      [-1, 'Ticket', 0],
    ],
  ],
])('a chat with the rooms %j has the lines %j', (rooms, lines) => {
  expect(split(chat('a', rooms, { num_unread_messages: 7, unread_by_room }))).toEqual(lines);
});

test('a guest has one line for each chat', () => {
  // No room and no label are set, and the count is that of the whole chat.
  expect(split(chat('a', [0, CLIENT], { num_unread_messages: 4 }), true)).toEqual([[undefined, undefined, 4]]);
});

test('the newest room comes first, and a chat that did not change keeps its lines', () => {
  const at = (day: number) => `2026-03-0${day} 10:00:00`;
  // Days 5 and 1 put the two lines of this chat on either side of b, which has day 3; c has no
  // time and comes last.
  const rooms = chat('a', [OURS, CLIENT], {
    last_message_at_by_room: { [OURS]: at(1), [CLIENT]: '2026-03-05T10:00:00Z' },
  });
  const whole = chat('b', undefined, { last_task_message_created_at: at(3) });
  const never = chat('c', undefined);
  const lines = splitByRoom([never, rooms, whole], 'last_task_message_created_at', viewer);
  expect(lines.map((line) => line._expanded_key ?? line.id)).toEqual(['a-room-201', 'b', 'a-room-101', 'c']);
  // The copy of `whole` has equal fields but is a new object, so its line is new too, while
  // `rooms` is the same object and gets its two lines back.
  const again = splitByRoom([rooms, { ...whole }], 'last_task_message_created_at', viewer);
  expect([again[0] === lines[0], again[1] === lines[1], again[2] === lines[2]]).toEqual([true, false, true]);
});
