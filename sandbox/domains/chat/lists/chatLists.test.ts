/*
 * Checks the lists, counts, pins and searches of chats through real requests to a sandbox that is
 * filled with the demo records. The expected numbers follow from the messages and read positions
 * in demoChats and demoTaskChat, so a change there usually has to be followed here. Every test
 * signs in as one or more demo people and compares what each of them gets to see.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ChatEntry, FoundChats } from '#core/records/chatEntry.ts';
import { testClock } from '../../../clock.ts';
import { AGENCY, KESTREL, projectId, taskId, who } from '../../../demoIds.ts';
import { type Ask, signIn } from '../../../signIn.ts';
import { type Sandbox, startSandbox } from '../../../startSandbox.ts';

let server: Sandbox;
// Each test gets its own server, so pins, messages and roles that one test changes do not reach
// the next. The clock is fixed because the demo times are counted from it. The void keeps the hook
// from handing the server to Vitest, which takes a returned function for a cleanup.
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

const tasksOf = async (ask: Ask, query = {}) =>
  (await ask<{ tasks: ChatEntry[] }>('GET new-chats/tasks', query)).tasks.map(({ title }) => title);

it('lists the chats of tasks with what is unread in each room, newest first', async () => {
  const mara = await signIn(server, 1);
  const page = await mara<{ tasks: ChatEntry[] }>('GET new-chats/tasks', { page_size: '2' });
  // Two chats to a page and three pages mean five or six chats. The nine unread messages are those
  // of all chats, not of tasks alone: four in task 7 and five in direct chats, the invoice, the
  // timer and a support ticket.
  expect(page).toMatchObject({ last_page: 3, total_unread_messages: 9 });
  expect(page.tasks[0]).toMatchObject({
    id: taskId(7),
    acronym: 'KES',
    client_company_id: KESTREL,
    is_pinned: true,
    num_unread_messages: 4,
    unread_by_room: { [AGENCY]: 3, [KESTREL]: 1 },
  });
  // The chat with nothing but a bot's message: it has something unread, yet its count stays at 0.
  expect(page.tasks[1]).toMatchObject({ num_unread_messages: 0, has_quiet_unread: true });

  expect(await tasksOf(mara, { project_id: projectId(2) })).toEqual([
    'Price list for the spring catalogue',
    'Correct the opening hours in the shop footer',
  ]);
  expect(await tasksOf(mara, { show_only_unread: 'true' })).toHaveLength(1);
  // The mode 'any' lets the chat with the bot's message in beside task 7.
  expect(await tasksOf(mara, { show_only_unread: 'true', unread_mode: 'any' })).toHaveLength(2);
});

it('gives everybody the unread counts of their own chats', async () => {
  const countsOf = async (user: number) => (await signIn(server, user))('GET new-chats/unread-counts');
  expect(await countsOf(1)).toMatchObject({ total_unread_messages: 9, unread_notification_exist: true });
  // Theo has not read 203, 303 and 725. The flag for notifications is worked out apart from the
  // messages, so it can be false while the count is not.
  expect(await countsOf(4)).toMatchObject({ total_unread_messages: 3, unread_notification_exist: false });
});

it('narrows all lists to the chats that somebody follows', async () => {
  const june = await signIn(server, 9);
  const counts = async () => {
    const { projects } = await june<{ projects: unknown[] }>('GET new-chats/projects');
    return [(await tasksOf(june)).length, projects.length];
  };
  expect(await counts()).toEqual([5, 6]);
  // An unknown mode is refused. The next request sends one that exists.
  expect(await june('PUT user/chat-visibility', { mode: 'mine' })).toMatchObject({ http: 422 });
  await june('PUT user/chat-visibility', { mode: 'participating' });
  expect(await june('GET user/chat-visibility')).toMatchObject({ mode: 'participating' });
  // The demo records hold no read position for June, so she follows no chat and both lists become
  // empty.
  expect(await counts()).toEqual([0, 0]);
});

it("gives a guest no word, count or room of the team's own", async () => {
  const sam = await signIn(server, 6);
  const pin = { chat_type: 'task', chat_id: taskId(7) };
  // The room of the agency is refused as if it did not exist, while the same pin without a room is
  // accepted and lands in a room that Sam may read.
  expect(await sam('POST chats/pin', { ...pin, room_type: AGENCY })).toMatchObject({ http: 404 });
  expect(await sam('POST chats/pin', pin)).toMatchObject({ pinned: true });
  const { records } = server;
  // Everything said outside room 0 and the client's own room. Each of these texts is searched for
  // below by its first 30 characters.
  const secrets = records.messages.filter((row) => ![0, KESTREL].includes(row.room_type)).map((row) => row.message);

  const lists = ['tasks', 'projects', 'invoices', 'timers'].map((type) => sam(`GET new-chats/${type}`));
  const searches = secrets.map((message) =>
    sam<{ results: FoundChats }>('GET new-chats/search', { query: message.slice(0, 30) }),
  );
  const answers = JSON.stringify([
    await Promise.all(lists),
    await sam('GET chats/pinned'),
    await sam('GET direct-chats'),
  ]);
  // Shows that the answers do hold Sam's task, since the next check would also pass on empty
  // lists.
  expect(answers).toContain('Cluster radius');
  // Looks for the agency's room in two places: inside a list of active rooms, and as a key, which
  // is how the counts by room would carry it.
  expect(answers).not.toMatch(new RegExp(`"active_rooms":\\[[^\\]]*${AGENCY}|"${AGENCY}":`));
  for (const { results } of await Promise.all(searches)) {
    expect(results).toMatchObject({ tasks_total: 0, projects_total: 0, invoices_total: 0 });
  }
  const said = await sam('GET new-chats/search', { query: 'the two islands should never' });
  // The counterpart of the searches above: a message from the client's room is found, so their
  // zeros do not come from a search that finds nothing.
  expect(said).toMatchObject({ results: { tasks: [{ matched_message: expect.stringContaining('share a cluster') }] } });
});

it('finds what somebody wrote by each word of it, tags included', async () => {
  const mara = await signIn(server, 1);
  const find = async (query: string) =>
    (await mara<{ results: FoundChats }>('GET new-chats/search', { query })).results;
  const written = { task_id: taskId(7), room_type: AGENCY };
  await mara('POST new_task_messages', { ...written, id: 'one', message: 'Use <div> for the box' });
  expect(await find('<div> for')).toMatchObject({ tasks: [{ matched_message: 'Use <div> for the box' }] });
  await mara('POST new_task_messages', { ...written, id: 'two', message: '<p>&lt;h1&gt; is <b>too</b> big</p>' });
  // In a formatted message the tags fall away and the entities become characters before the search
  // compares them, while the plain text above keeps its <div> as it was typed.
  expect(await find('<h1> is too')).toMatchObject({ tasks: [{ matched_message: '<h1> is too big' }] });
});

it('gives two people one chat, unless it has a name', async () => {
  const [mara, priya] = [await signIn(server, 1), await signIn(server, 2)];
  const open = (ask: Ask, member: number, more = {}) =>
    ask('POST direct-chats', { type: 'direct', member_ids: [member], ...more });
  expect(await open(priya, who.mara)).toMatchObject({ id: 1 });
  // The two already share chat 1, but a name asks for a chat of its own, and 3 is the next free id
  // after the two demo chats.
  expect(await open(mara, who.priya, { name: 'Surprise' })).toMatchObject({ id: 3 });
  expect(await open(mara, who.theo)).toMatchObject({ id: 4 });
  // Theo and mara shared only the group until now, so the line above opened chat 4. Asked from the
  // other side, it is found again and not opened twice.
  expect(await open(await signIn(server, 4), who.mara)).toMatchObject({ id: 4 });
  const { chats } = await priya<{ chats: object[] }>('GET direct-chats');
  // Chat 4 is missing here because priya is not in it.
  expect(chats).toMatchObject([{ name: 'Surprise' }, { id: 1, unread_count: 0 }, { id: 2, type: 'group' }]);
});

it("reads all chats of tasks, or what bots wrote alone, and leaves people's messages", async () => {
  const mara = await signIn(server, 1);
  const bots = await mara('POST task-messages/mark-bot-read');
  // One message was marked as read, the bot's in task 8. The total stays at nine because it never
  // counted that message.
  expect(bots).toMatchObject({ total_unread_messages: 9, deleted: 1 });
  expect(await tasksOf(mara, { show_only_unread: 'true', unread_mode: 'any' })).toHaveLength(1);
  // The four of task 7 are gone. The five that are left belong to other kinds of chat, which this
  // request does not touch.
  expect(await mara('POST task-messages/mark-all-read')).toMatchObject({ total_unread_messages: 5, deleted: 4 });
  expect(await mara('POST task-messages/mark-all-read')).toMatchObject({ deleted: 0 });
});

it('no longer counts what somebody may not read since they became a guest', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  await mara('POST new_task_messages', { task_id: taskId(7), room_type: AGENCY, message: 'For the team alone' });
  const unread = async () => (await theo('GET new-chats/unread-counts')).total_unread_messages;
  expect(await unread()).toBeGreaterThan(0);
  await mara(`PUT company_users/${who.theo}`, { user_role: 'guest_user' });
  // The group chat stays open to a guest, so its unread message 203 has to be read first. What is
  // unread in the agency's room must then drop out by itself.
  await theo('POST direct-chats/2/read');
  expect(await unread()).toBe(0);
});
