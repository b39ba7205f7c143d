/*
 * Tests the plain functions behind a room's list without rendering anything: which room is shown,
 * where new messages begin, which due date notice stays, which files the viewer gets and which
 * rows are listed. Several checks are about identity rather than equality, since the functions
 * hand back earlier records when nothing has changed.
 */
import { expect, test } from 'vitest';
import type { ReadReceipt } from '#core/records/chat.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { type ChatItem, chatItems } from './chatItems.ts';
import { picturesOf } from './picturesOf.ts';
import { type OpenedChat, readUpTo } from './readUpTo.ts';
import { chooseRoom } from './roomChoice.ts';
import { firstNewMessage, withoutNotices } from './roomMessages.ts';

const rooms = (...types: (number | string)[]) => types.map((roomType) => ({ roomType }));

// Each row gives the input that differs from the defaults, then the room and whether the choice is
// made. While rooms load, the room asked for is kept although it has no tab yet, and `isMade`
// stays false so that it can still be chosen later.
test.each([
  ['the room that is asked for, by its text', { rooms: rooms(101, 0), asked: '0' }, 0, true],
  ['-1 for the room with support', { rooms: rooms(0, 'ticket'), asked: -1 }, 'ticket', true],
  ['nothing yet while rooms are on their way', { rooms: rooms(0), asked: 7, isLoading: true }, 7, false],
  ['else the first', { rooms: rooms(101, 102), asked: 0 }, 101, true],
])('a chat opens with %s', (_name, given, room, isMade) => {
  expect(chooseRoom(undefined, { chat: 'a', isLoading: false, ...given })).toMatchObject({ room, isMade });
});

test('the room on show stays until it is gone, another one is asked for, or another chat comes', () => {
  const known = { chat: 'a', asked: 0, rooms: rooms(0, 1, 2), isLoading: false };
  const opened = chooseRoom(undefined, known);
  // Stands for a person who went to another tab: the room is 1 while the room asked for is still
  // 0.
  const second = { ...opened, room: 1 };
  // `toBe` on purpose: an unchanged choice has to be the very same record.
  expect(chooseRoom(second, known)).toBe(second);
  expect(chooseRoom(second, { ...known, rooms: rooms(0, 2) }).room).toBe(0);
  expect(chooseRoom(second, { ...known, asked: 2 }).room).toBe(2);
  // No room 9 exists, so the new request is noted but the room on show stays.
  expect(chooseRoom(second, { ...known, asked: 9 }).room).toBe(1);
  // In another chat the choice counts as not made, so the room asked for, 0, wins over the room
  // that was on show.
  expect(chooseRoom(second, { ...known, chat: 'b' }).room).toBe(0);
});

const from = (company_user_id: number | null, id: string, more = {}) => sampleMessage({ id, company_user_id, ...more });

const news = (count: number, room = 0) => ({ unread_by_room: { [room]: count } });

// The last two columns are whether the room is the only one and the index of the first new
// message, -1 for none. Rows without `unread` go by the receipt; where counts are given they win,
// even an empty record, which means that nothing is new.
test.each<[string, readonly ShownMessage[], Partial<OpenedChat>, boolean, number]>([
  ['the newest was seen', [from(7, 'a'), from(7, 'b')], { lastSeenId: 'b' }, false, -1],
  ['only own ones came since', [from(7, 'a'), from(ME, 'b')], { lastSeenId: 'a' }, false, -1],
  ['others wrote after own ones', [from(7, 'a'), from(ME, 'b'), from(7, 'c')], { lastSeenId: 'a' }, false, 1],
  ['a bot wrote for the person', [from(7, 'a'), from(ME, 'b', { is_bot: true })], { lastSeenId: 'a' }, false, 1],
  ['nothing was ever seen', [from(7, 'a'), from(7, 'b')], {}, true, 0],
  ['what was seen is not loaded', [from(7, 'a')], { lastSeenId: 'z' }, true, 0],
  ['what was seen may be in another room', [from(7, 'a')], { lastSeenId: 'z' }, false, -1],
  ['the server has counted none', [from(7, 'a'), from(7, 'b')], { lastSeenId: 'a', unread: {} }, true, -1],
  [
    'it counts those of others',
    [from(7, 'a'), from(7, 'b'), from(ME, 'c'), from(7, 'd')],
    { unread: news(2) },
    true,
    1,
  ],
  ['it counts those of another room', [from(7, 'a')], { unread: news(2, 201) }, true, -1],
  ['it counts more than are loaded', [from(7, 'a'), from(7, 'b')], { unread: news(5) }, true, 0],
  [
    'one has come since it counted',
    [from(7, 'a'), from(7, 'b'), from(7, 'c')],
    { unread: news(1), newest: 2 },
    true,
    1,
  ],
])('new messages when %s', (_name, messages, known, isOnlyRoom, index) => {
  // Times are positions from 1, so the length of the list is also the time of its newest message.
  // For the row with two unread among four, the walk back counts the message at 4, skips the own
  // one at 3, counts the one at 2 and ends with time 1. The first new message is then at index 1.
  const sent = messages.map((message, at) => ({ ...message, timestamp: at + 1 }));
  // `known` comes last so that a row can override any default, as the row with `newest: 2` does:
  // its third message, at time 3, is later than the count and uses up none of it.
  const opened = {
    newest: sent.length,
    unread: undefined,
    lastSeenId: undefined,
    viewerId: ME,
    roomOf: String,
    ...known,
  };
  const { time } = readUpTo({ roomType: 0, messages: sent }, opened, isOnlyRoom);
  expect(firstNewMessage(sent, time, ME)).toBe(index);
});

test('of the notices of a due date the newest is shown, and only while the task is overdue', () => {
  const notice = (id: string, timestamp: number) =>
    from(null, id, { type: 'system', message: 'This task is past its due date.', timestamp });
  // The last message mentions the due date but is a person's, so it has to stay in the list.
  const messages = [notice('old', 5), from(7, 'a'), notice('new', 9), from(7, 'b', { message: 'The due date?' })];
  const noticeOn = (dueDate: string | undefined) => withoutNotices(messages, dueDate, '2026-01-05').notice?.id;
  expect(withoutNotices(messages, undefined, '2026-01-05').messages.map(({ id }) => id)).toEqual(['a', 'b']);
  // Only a day before today is overdue. Due today, an all-zero date and no date at all give no
  // notice.
  expect(['2026-01-04 00:00:00', '2026-01-05', '0000-00-00 00:00:00', undefined].map(noticeOn)).toEqual([
    'new',
    undefined,
    undefined,
    undefined,
  ]);
});

test('pictures are numbered among all files of their message', () => {
  const file = (url: string) => ({ url, thumbnail: null, type: null, name: url });
  // The PDF takes number 0, so the picture after it keeps 1 in its key. The second message is
  // itself a file and goes by its own id, and the deleted one gives nothing.
  const messages = [
    from(7, 'a', { attachments: [file('https://x.test/plan.pdf'), file('https://x.test/map.PNG')] }),
    from(7, 'b', { is_file: true, file_path: 'https://x.test/b', file_type: 'image/webp' }),
    from(7, 'c', { attachments: [file('https://x.test/c.png')], deleted_at: '2026-01-05 09:00:00' }),
  ];
  expect(picturesOf(messages).map(({ key }) => key)).toEqual(['a-att-1', 'b']);
});

const show = (item: ChatItem) => (item.kind === 'day' ? item.label : item.id);

test('days and the divider stand above their messages, and what nothing has changed is the same record as before', () => {
  const at = (id: string, created_at: string) => from(7, id, { created_at });
  const messages = [
    at('a', '2025-12-01 12:00:00'),
    at('b', '2025-12-31 12:00:00'),
    at('c', '2026-01-04 12:00:00'),
    at('d', '2026-01-05 12:00:00'),
    at('e', '2026-01-05 12:01:00'),
  ];
  // Index 3 is message "d", so the divider comes after the label of its day and right above it.
  // December 31 lies five days back and gets its weekday, December 1 lies 35 days back and gets
  // its date.
  const listed = { firstNew: 3, seenBy: new Map<string, readonly ReadReceipt[]>(), today: '2026-01-05' };
  const before = chatItems({ ...listed, messages });
  expect(before.map(show)).toEqual([
    ...['Dec 1, 2025', 'a', 'Wednesday', 'b', 'Yesterday', 'c', 'Today', 'new messages', 'd', 'e'],
  ]);

  // Only the edited message becomes a new object. The others keep their identity, without which
  // their rows could not be reused.
  const edited = messages.with(1, { ...messages[1]!, message: 'Sorry' });
  const reader = { company_user_id: 8, last_seen_message_id: 'a', last_seen_at: '', user: people };
  const after = chatItems(
    { ...listed, messages: [...edited, at('f', '2026-01-05 12:02:00')], seenBy: new Map([['a', [reader]]]) },
    before,
  );
  // Compares by identity, so what is left are the rows that were made anew: "a" gained a reader,
  // "b" was edited and "f" was added. Day labels and the divider are reused because all their
  // fields are equal.
  expect(after.filter((item) => !before.includes(item)).map(show)).toEqual(['a', 'b', 'e', 'f']); // "e" is no longer the last
});
const people = { name: 'Ines', color: null, image_url: null };
