/*
 * Runs the chat of tasks against a sandbox server, through the same requests that pages send, with
 * events heard by listeners. The tests cover paging, who receives and counts a message, news
 * across companies, repeated sending, and what happens to talk with a client when a task changes
 * hands. Each test starts its own server with a fixed clock, so one may change the records
 * directly without disturbing the next. The expected ids and counts rest on the demo data.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ChatMessage } from '#core/records/chat.ts';
import { testClock } from '../../clock.ts';
import { AGENCY, clientId, KESTREL, projectId, taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

const task_id = taskId(7);
const page = async (user: number, query = {}) =>
  (await signIn(server, user))<{ messages: ChatMessage[] }>(`GET tasks/${task_id}/messages-initial/null`, query);

it('gives the chat of a task in pages, each person the rooms that are theirs', async () => {
  const newest = await page(1);
  expect(newest).toMatchObject({ has_older: true, comments_count: 23 });
  // Asks for what lies before the first message of the newest page, so the two pages should meet
  // without a gap.
  const older = await page(1, { before: String(newest.messages[0]!.timestamp) });
  const ids = [...older.messages, ...newest.messages].map(({ id }) => id).sort();
  // Comparing the sorted list, not a set, also proves that no message is in both pages: 701 to
  // 725, once each.
  expect(ids).toEqual(Array.from({ length: 25 }, (_, index) => String(701 + index)));
  expect(newest.messages.find(({ id }) => id === '709')).toMatchObject({ is_deleted: true, message: '' });

  const sam = await page(6);
  // Sam gets the room that all share and the one of his own company, but nothing from the
  // agency's.
  expect(new Set(sam.messages.map((message) => message.room_type))).toEqual(new Set([0, KESTREL]));
});

it('brings a message at once to those who may read its room, and counts it for those who follow', async () => {
  // The listeners have to be open before Theo writes, or they could miss his first message.
  const [mara, sam, june] = await Promise.all([1, 6, 9].map((user) => listen(server, user)));
  const theo = await signIn(server, 4);
  const sent = {
    id: crypto.randomUUID(),
    task_id,
    thread_id: task_id,
    message: '<p>Budget first</p>',
    room_type: AGENCY,
  };
  expect(await theo('POST new_task_messages', sent)).toMatchObject({ message: { id: sent.id, sender: 'Theo Okafor' } });
  await theo('POST new_task_messages', { ...sent, id: crypto.randomUUID(), room_type: KESTREL, message: 'Hello Sam' });
  // The line in the agency's room reaches Mara and June, the one in Kestrel's room all three,
  // which makes 2, 1 and 2. Events arrive on their own time, so the counts are polled.
  await expect.poll(() => [mara, sam, june].map((heard) => heard!.length)).toEqual([2, 1, 2]);

  expect(mara![0]).toMatchObject({
    item_type: 'TASK_MESSAGE',
    task_id,
    message: '<p>Budget first</p>',
    roomType: AGENCY,
    user: { user_id: 4 },
    users_to_notify: [1],
    total_unread_messages_list: [{ company_user_id: who.mara, task_num_unread_messages: 5 }],
  });
  // June may read the room but does not follow it: she gets the event, yet no notice and nothing
  // to count.
  expect(june![0]).toMatchObject({
    users_to_notify: [],
    total_unread_messages_list: [{ company_user_id: who.june, task_num_unread_messages: 0 }],
  });
  expect(sam![0]).toMatchObject({ message: 'Hello Sam', users_to_notify: [6] });
});

it('keeps news for somebody who is in another company meanwhile', async () => {
  const mara = await signIn(server, 1);
  const unread = async () => (await mara('GET new-chats/unread-counts')).total_unread_messages;
  const before = Number(await unread());
  await mara('POST set-current-company/102');
  // Theo writes while Mara's current company is 102. The count there stays 0, and the message
  // shows up as one more once she is back.
  await (
    await signIn(server, 4)
  )('POST new_task_messages', { task_id: taskId(10), message: 'The first map is stored' });
  expect(await unread()).toBe(0);
  await mara(`POST set-current-company/${AGENCY}`);
  expect(await unread()).toBe(before + 1);
});

it('keeps a message once when a page sends it again, and refuses one to a room of others', async () => {
  const sam = await signIn(server, 6);
  const message = { id: crypto.randomUUID(), task_id, message: 'Any news?', timestamp: 1 };
  // Both requests carry the same id. The second gets the answer of the first, and only one row is
  // stored.
  const [first, second] = [await sam('POST new_task_messages', message), await sam('POST new_task_messages', message)];
  expect(first).toMatchObject({ http: 200, message: { room_type: KESTREL, company_user_id: who.sam } });
  expect(second).toEqual(first);
  expect(server.records.messages.filter(({ id }) => id === message.id)).toHaveLength(1);

  // New ids, so that neither request can pass for a repeat of the stored message: one names a room
  // that is not Sam's, the other holds only a space.
  expect(await sam('POST new_task_messages', { ...message, id: 'x', room_type: AGENCY })).toMatchObject({ http: 403 });
  expect(await sam('POST new_task_messages', { ...message, id: 'y', message: ' ' })).toMatchObject({ http: 422 });
});

it('keeps what is said with a client without a company from the next one', async () => {
  const { records } = server;
  const [birch, alder] = [clientId(2), clientId(4)];
  const [shop, newsletter] = [projectId(2), projectId(3)];
  // June becomes a guest of Alder and joins the newsletter project, so she can read the task once
  // it has moved there.
  change(
    records.companyUsers,
    records.companyUsers.find(({ id }) => id === who.june)!,
    { user_role: 'guest_user' },
  );
  records.clientUsers.push({ id: 99, client_id: alder, company_user_id: who.june, default_user_rate: null });
  records.projectUsers.push({ ...records.projectUsers[0]!, project_id: newsletter, company_user_id: who.june });
  const { id } = records.tasks.find(({ project_id }) => project_id === shop)!;
  const [mara, june] = [await signIn(server, 1), await signIn(server, 9)];
  // Sends the client that the page believes it is writing to along with the room's name. The
  // server can then refuse with 409 when the task has meanwhile gone to another.
  const say = (message: string, client_id: string) =>
    mara('POST new_task_messages', { task_id: id, room_type: 'client', client_id, message });
  const read = async (ask: typeof mara) => {
    const { messages } = await ask<{ messages: ChatMessage[] }>(`GET tasks/${id}/messages-initial/0`);
    // Keeps what people wrote in rooms other than 0. Lines with a type of their own would
    // otherwise mix with the expected texts.
    return messages.filter(({ type, room_type }) => type === null && room_type !== 0).map((row) => row.message);
  };
  await say('Cheaper than Alder', birch);
  // Moves the task from Birch to Alder. Both use the same client room, so the line about Alder
  // must leave it for the agency's room before June looks.
  await mara(`PUT tasks/${id}`, { project_id: newsletter });
  expect(await say('Sent as it moved', birch)).toMatchObject({ http: 409 });
  await say('Hello Alder', alder);
  expect([await read(june), await read(mara)]).toEqual([['Hello Alder'], ['Cheaper than Alder', 'Hello Alder']]);

  // The whole project goes to the former client, and with it what was said there.
  await mara(`PUT projects/${newsletter}`, { client_id: birch });
  const rooms = records.messages.filter(({ chat_id, type }) => chat_id === id && type === null);
  // The last two rows are the two lines that were accepted. With Birch back, "Cheaper than Alder"
  // returns to client room 1, while "Hello Alder" goes to the agency's room in its turn.
  expect(rooms.slice(-2).map(({ room_type }) => room_type)).toEqual([1, AGENCY]);

  await mara(`PUT tasks/${id}`, { project_id: projectId(1) }); // of a client with a company
  expect(await say('Cheaper than Kestrel', birch)).toMatchObject({ http: 409 });
});
