/*
 * Holds the rules of the chat lists: date groups, the cut to recent chats, search, and the rows of
 * pins. The clock stands at noon on 4 March 2026 before each test, and the expected groups and the
 * week of recent chats are counted from there; one test moves it to 25 March. Entries carry few
 * fields beyond those that a rule reads.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ChatEntry, PinnedChat } from '#core/records/chatEntry.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { dateGroupLabel } from './dateGroupLabel.ts';
import { limitToRecent } from './limitToRecent.ts';
import { matchesChatSearch, readChatQuery } from './matchesChatSearch.ts';
import { pinnedEntries } from './pinnedEntries.ts';

// A Wednesday.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-04T12:00:00') }));
afterEach(() => void vi.useRealTimers());

// Weeks begin on Monday, here 2 March, and the times half an hour before or after midnight test
// the borders. The first start that is not after the moment wins, so 1 March is "Last Week"
// although it lies in this month.
test.each([
  [undefined, undefined],
  ['2026-03-04T00:30', undefined],
  ['2026-03-03T23:30', 'Yesterday'],
  ['2026-03-02T00:30', 'This Week'],
  ['2026-03-01T23:30', 'Last Week'],
  ['2026-02-23T00:30', 'Last Week'],
  ['2026-02-22T23:30', 'Last Month'],
  ['2026-01-31T23:30', 'January 2026'],
])('a chat of %s stands under %s', (time, label) => {
  expect(dateGroupLabel(time === undefined ? undefined : new Date(time).getTime())).toBe(label);
});

test('a chat of the first day of the month stands under this month once its week is long over', () => {
  vi.setSystemTime(new Date('2026-03-25T12:00:00'));
  // Last week began on 16 March by now, so 1 March passes the week groups and reaches the start of
  // the month.
  expect(dateGroupLabel(new Date('2026-03-01T09:00').getTime())).toBe('This Month');
});

test('what is recent, unread or open shows; with fewer than three, the next ones too', () => {
  // Measured from the frozen clock, NEW is about a day old and OLD twelve days; the limit is
  // seven.
  const [NEW, OLD] = ['2026-03-03 10:00:00', '2026-02-20 10:00:00'];
  // The index becomes the id, so the results read as positions in the list.
  const chats = (...times: readonly string[]) =>
    times.map((last_message_at, id): ChatEntry => ({ id, last_message_at }));
  const shown = (list: readonly ChatEntry[], open?: number, minimum?: number) =>
    limitToRecent(list, ({ id }) => id === open, minimum).map(({ id }) => id);
  // Chats 1 and 3 are new; 0 is the first old one and fills up to three. The order of the list
  // stays.
  expect(shown(chats(OLD, NEW, OLD, NEW, OLD))).toEqual([0, 1, 3]);
  // The minimum is no upper limit: four new chats and the open old one all show.
  expect(shown(chats(NEW, NEW, NEW, NEW, OLD), 4)).toEqual([0, 1, 2, 3, 4]);
  expect(shown(chats(OLD, OLD), undefined, 0)).toEqual([]);
  // A minimum of 0 turns the filling off, so it is the unread message alone that keeps chat 1.
  expect(shown([...chats(OLD), { id: 1, last_message_at: OLD, num_unread_messages: 1 }], undefined, 0)).toEqual([1]);
});

const web = sampleProject({ id: 'b1', name: 'Trail finder', acronym: 'WEB', client_name: 'Kestrel' });
const shop = sampleProject({ id: 'b2', name: 'Shop care', acronym: 'BIR', client_name: 'Birch' });
const chat: ChatEntry = { id: 'a1', title: 'New Łogo', project_id: web.id };
/**
 * Has "web" in its title but belongs to BIR. An acronym in the search picks the project, so "web"
 * must not find this one.
 */
const other: ChatEntry = { id: 'a2', title: 'The web logo', project_id: shop.id };
test.each<[text: string, chat: boolean, other: boolean]>([
  ['  ', true, true],
  ['LOGO', true, true],
  ['web', true, false],
  ['web logo', true, false],
  [':WEB price', false, false],
  [':web logo ', true, false],
  ['kestrel', true, false],
  ['shop c', false, true],
  ['finder care', false, false],
])('the search %j', (text, ...found) => {
  const query = readChatQuery(text, [web, shop]);
  expect([chat, other].map((entry) => matchesChatSearch(entry, query))).toEqual(found);
});

test('pins show the newest counts: of their room alone, of a whole chat, or their own', () => {
  // A pin's own count is 9, so a 9 in the result means that no list had the chat, as with a3.
  const pin = (chat_type: PinnedChat['chat_type'], chat_id: string | number, fields: Partial<PinnedChat> = {}) =>
    ({ chat_type, chat_id, room_type: null, num_unread_messages: 9, ...fields }) satisfies PinnedChat;
  const pins = [
    pin('task', 'a1', { room_type: 201 }),
    pin('task', 'a1'),
    pin('task', 'a3'),
    pin('direct', '1'),
    pin('timer', 7),
  ];
  const lists: ChatEntry[] = [
    { id: 'a1', num_unread_messages: 5, unread_by_room: { 101: 3, 201: 2 }, project_id: 'b1' },
    { id: 1, chat_type: 'direct', num_unread_messages: 0 },
    { id: 7, chat_type: 'timer', timer_id: 7, duration: 1800, owner_name: 'Mara', num_unread_messages: 1 },
  ];
  const entries = pinnedEntries(pins, lists, 101);
  // The direct chat leads; tasks and timers share a rank and, having no times here, keep the order
  // of the pins. For a1, the pin of room 201 takes 2 from `unread_by_room`, that of the whole chat
  // the total of 5.
  expect(entries.map(({ id, num_unread_messages: count }) => [id, count])).toEqual([
    ['1', 0],
    ['a1', 2],
    ['a1', 5],
    ['a3', 9],
    [7, 1],
  ]);
  expect(entries[1]).toMatchObject({ task_id: 'a1', project_id: 'b1', _room_type: 201 });
  expect(entries[4]).toMatchObject({ duration: 1800, owner_name: 'Mara' });
  // Compares by identity: entries are kept for each pin object, so a new array with the same chats
  // must give back the same entries.
  expect(pinnedEntries(pins, [...lists], 101).every((entry, at) => entry === entries[at])).toBe(true);
});
