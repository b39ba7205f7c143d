/*
 * Checks `chatSections` against one fixed set of lists, with the clock held still because labels
 * and limits depend on today's date. `show` lays a test's changes over neutral filters, situation
 * and rows, then turns the result into short strings, so that an expectation reads like the drawer
 * from top to bottom.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readChatQuery } from '#components/chat/list/matchesChatSearch.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { sampleProject } from '#testing/samples/project.ts';
import type { ChatFilters, SectionKey } from './chatLists.ts';
import { type ChatRows, chatSections, type ListSituation } from './chatSections.ts';

// A Wednesday at noon, in local time as the text names no zone. Monday is thus in the same week
// but more than a day ago.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-04T12:00:00') }));
afterEach(() => void vi.useRealTimers());

/**
 * The three times stand for the three kinds of group: TODAY gets no label, MONDAY falls under
 * "This Week" and OLD under "January 2026".
 */
const TODAY = '2026-03-04 08:00:00';
const MONDAY = '2026-03-02 08:00:00';
const OLD = '2026-01-10 08:00:00';
const project = sampleProject({ id: 'b1', name: 'Trail finder' });

/**
 * Has no `chat_type`, which `chatSections` takes for a task.
 */
const task = (id: string, last: string, fields: Partial<ChatEntry> = {}): ChatEntry => ({
  id,
  title: id,
  last_task_message_created_at: last,
  ...fields,
});
const of = (
  chat_type: ChatEntry['chat_type'],
  id: number,
  last: string,
  fields: Partial<ChatEntry> = {},
): ChatEntry => ({
  id,
  chat_type: chat_type!,
  title: `${chat_type} ${id}`,
  last_message_at: last,
  ...fields,
});

/**
 * Each task stands for one case: `new` is unread, `bot` has quiet messages alone, `held` is
 * inactive and hidden unless open, `read` has nothing new, and `done` is old but unread. The four
 * direct chats are one more than the shortened list shows.
 */
const rows: ChatRows = {
  starred: [task('pin', OLD)],
  direct: [of('direct', 1, TODAY, { num_unread_messages: 1 }), ...[2, 3, 4].map((id) => of('direct', id, OLD))],
  groups: [],
  projects: [of('project', 5, MONDAY, { project_id: 'b1' })],
  invoices: [of('invoice', 6, OLD)],
  timers: [of('timer', 7, OLD)],
  tasks: [
    task('new', TODAY, { num_unread_messages: 2, project_id: 'b1' }),
    task('bot', TODAY, { has_quiet_unread: true }),
    task('held', TODAY, { status: 'hold' }),
    task('read', MONDAY),
    task('done', OLD, { status: 'completed', num_unread_messages: 1 }),
  ],
};

const filters: ChatFilters = {
  tab: 'sections',
  search: '',
  unreadOnly: false,
  bots: false,
  project: undefined,
  status: undefined,
  showsOlder: new Set(),
};
const situation: ListSituation = {
  failures: new Map(),
  retry: () => {},
  isPinned: () => false,
  pending: new Set(),
  query: undefined,
  view: undefined,
  directChatId: undefined,
  openedToday: new Set(),
  isGuest: false,
  hasHits: false,
};

/** Each section with its chats, as "tasks: new, bot | This Week: read". */
function show(choice: Partial<ChatFilters> = {}, more: Partial<ListSituation> = {}, lists: Partial<ChatRows> = {}) {
  // `chatSections` reads the search from the situation's `query`, not from `filters.search`, so
  // the text has to be turned into a query here.
  const query = readChatQuery(choice.search ?? '', []);
  const { sections, notice } = chatSections(
    { ...rows, ...lists },
    { ...filters, ...choice },
    { ...situation, query, ...more },
  );
  const shown = sections.map(({ key, groups, emptyText, hasOlder }) => {
    const named = groups.map(
      ({ label, entries }) => `${label ? `${label}: ` : ''}${entries.map(({ id }) => id).join(', ')}`,
    );
    // A section without entries shows its empty text, or the word "undefined" when it has none.
    // The dots stand for older chats that are held back.
    return `${key}: ${named.join(' | ') || emptyText}${hasOlder ? ' …' : ''}`;
  });
  return notice ? [...shown, notice] : shown;
}
const [NO_DIRECT, NO_GROUPS] = ['direct: No direct messages', 'groups: No group chats'];
const NO_TASKS = 'tasks: No task chats';
const NO_PROJECTS = ['projects: No project chats', 'invoices: No invoice chats'];
const ALL = [
  'starred: pin',
  'direct: 1, 2, 3 …',
  NO_GROUPS,
  'projects: 5',
  'invoices: 6',
  'tasks: new, bot | This Week: read | January 2026: done',
];

// In the merged case 5, 6, 7 and `read` are missing, being neither unread, opened today nor from
// the last day, while `done` stays for its unread message. Invoice 6 has no project, so choosing
// one empties that list.
test.each<[string, Partial<ChatFilters>, string[]]>([
  ['all lists', {}, ALL],
  [
    'one list, also what is older',
    { tab: 'direct', showsOlder: new Set(['direct']) },
    ['starred: pin', 'direct: 1, 2, 3, 4'],
  ],
  ['what is new, of all kinds', { tab: 'all' }, ['merged: 1, new, bot | January 2026: done', 'starred: pin']],
  [
    'unread chats',
    { unreadOnly: true },
    ['starred: pin', 'direct: 1', NO_GROUPS, ...NO_PROJECTS, 'tasks: new | January 2026: done'],
  ],
  [
    "unread chats, those of bots' messages too",
    { unreadOnly: true, bots: true, tab: 'tasks' },
    ['starred: pin', 'tasks: new, bot | January 2026: done'],
  ],
  [
    'the chats of a project',
    { project },
    ['starred: pin', NO_DIRECT, NO_GROUPS, 'projects: 5', 'invoices: No invoice chats', 'tasks: new'],
  ],
  [
    'completed tasks',
    { status: 'completed' },
    ['starred: pin', NO_DIRECT, NO_GROUPS, ...NO_PROJECTS, 'tasks: January 2026: done'],
  ],
  // However old it is.
  ['what a search finds', { search: 'timer' }, [NO_DIRECT, NO_GROUPS, ...NO_PROJECTS, 'timers: 7', NO_TASKS]],
  ['nothing', { search: 'nobody' }, ['nothing found']],
])('shows %s', (_name, choice, shown) => {
  expect(show(choice)).toEqual(shown);
});

// `held` passes both the status filter and "unread only" because it is open. Among the direct
// chats the open 4 takes the place of 3 and does not become a fourth entry; its id matches
// although it is given as text.
test('what is open stays, whatever its state', () => {
  const view = { type: 'task', id: 'held' };
  expect(show({ tab: 'tasks', unreadOnly: true }, { view })).toContain('tasks: new, held | January 2026: done');
  expect(show({ tab: 'direct' }, { directChatId: '4' })).toContain('direct: 1, 2, 4 …');
});

// Both January chats have the same time, so 2 precedes `done` because direct chats come before
// tasks in the order of the lists.
test('a chat that was opened today stays among what is new', () => {
  const opened = { openedToday: new Set(['task:read', 'direct:2']) };
  expect(show({ tab: 'all' }, opened)[0]).toBe('merged: 1, new, bot | This Week: read | January 2026: 2, done');
});

test('says that nothing is unread, but not while lists are loading or failed', () => {
  const nothing = Object.fromEntries(Object.keys(rows).map((key) => [key, []])) as unknown as ChatRows;
  const unread = { unreadOnly: true };
  expect(show(unread, {}, nothing)).toEqual(['nothing unread']);
  // The pin stays visible but has nothing unread, so it does not hold back the notice.
  expect(show(unread, {}, { ...nothing, starred: rows.starred })).toEqual(['starred: pin', 'nothing unread']);
  expect(show(unread, { pending: new Set<SectionKey>(['direct']) }, nothing)).not.toContain('nothing unread');
  const failed = { failures: new Map<SectionKey, string>([['timers', 'No answer']]) };
  // The failed list of timers is shown though it is empty, and it keeps the notice away, so the
  // other lists show their own empty texts.
  expect(show(unread, failed, nothing)).toEqual([NO_DIRECT, NO_GROUPS, ...NO_PROJECTS, 'timers: undefined', NO_TASKS]);
  expect(show({}, { pending: new Set<SectionKey>(['tasks', 'projects']) }, nothing)).toEqual([
    'direct: No direct messages',
    'groups: No group chats',
    'projects: undefined',
    'invoices: No invoice chats',
  ]);
});
