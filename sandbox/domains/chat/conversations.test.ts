import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ChatMessage } from '#core/records/chat.ts';
import { testClock } from '../../clock.ts';
import { AGENCY, KESTREL, projectId, taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

const project_id = projectId(1);
const [text, room_type] = ['Any news?', AGENCY];
/** How the chats differ in their requests. */
const KINDS = [
  {
    kind: 'project',
    id: project_id,
    chat: `project-messages/${project_id}`,
    send: ['POST project-messages', { project_id, room_type, message: text }],
    answer: { message: { message: text } },
    message: 'message/',
    reactions: 'project-messages/',
    event: { item_type: 'PROJECT_MESSAGE', project_id, roomType: AGENCY, user: { user_id: 1 } },
  },
  {
    kind: 'invoice',
    id: '1012',
    chat: 'invoice-messages/1012',
    send: ['POST invoice-messages', { invoice_message: { invoice_id: '1012', message: text } }],
    answer: { invoice_message: { message: text } },
    message: 'message/',
    reactions: 'invoice-messages/',
    event: { item_type: 'INVOICE_MESSAGE', invoice_id: '1012', users_list: [2] },
  },
  {
    kind: 'direct',
    id: '1',
    chat: 'direct-chats/1',
    send: ['POST direct-chats/1/messages', { message: text }],
    answer: { message: text },
    message: 'direct-chats/1/messages/',
    reactions: 'direct-chats/1/messages/',
    event: { item_type: 'DIRECT_CHAT_MESSAGE', chat_id: 1, message: { message: text }, users_list: [2] },
  },
] as const;

it.each(KINDS)('takes a message of a $kind chat from its first word to its deletion', async (chat) => {
  const [mara, priya] = [await signIn(server, 1), await signIn(server, 2)];
  const heard = await listen(server, 2);
  const unread = async () => Number((await priya('GET new-chats/unread-counts')).total_unread_messages);
  const before = await unread();
  expect(await mara(chat.send[0], chat.send[1])).toMatchObject({ http: 200, ...chat.answer });
  await expect
    .poll(() => heard)
    .toMatchObject([
      { ...chat.event, users_to_notify: [2] },
      { item_type: 'READ_MESSAGE', total_unread_messages: before + 1 },
    ]);

  const { id } = server.records.messages.at(-1)!;
  const react = (emoji: string) => priya(`POST ${chat.reactions}${id}/reactions`, { emoji });
  expect(await react('👍')).toMatchObject({ reactions: { '👍': [who.priya] } });
  expect((await react('👍')).reactions).toEqual({});
  expect(await react('__proto__')).toMatchObject({ http: 422 });
  expect(await mara(`PATCH ${chat.message}${id}`, { message: { text } })).toMatchObject({ http: 422 });
  expect(await priya(`PATCH ${chat.message}${id}`, { message: 'Mine now' })).toMatchObject({ http: 403 });
  expect(await priya(`DELETE ${chat.message}${id}`)).toMatchObject({ http: 403 });

  await priya(`POST ${chat.chat}/read`);
  expect(await unread()).toBe(before);
  const receipts = async () => (await mara(`GET chats/${chat.kind}/${chat.id}/receipts`)).receipts;
  const receipt = expect.objectContaining({ company_user_id: who.priya, last_seen_message_id: id });
  expect(await receipts()).not.toContainEqual(receipt); // who marks a chat as read need not have seen it
  await priya(`POST chats/${chat.kind}/${chat.id}/seen`, { message_id: id });
  expect(await receipts()).toContainEqual(receipt);

  await mara(`PATCH ${chat.message}${id}`, { message: 'Any good news?' });
  const path = chat.kind === 'direct' ? `${chat.chat}/messages` : chat.chat;
  const last = async () => {
    const { messages, data } = await priya<{ messages?: ChatMessage[]; data?: ChatMessage[] }>(`GET ${path}`);
    return messages?.at(-1) ?? data![0];
  };
  expect(await last()).toMatchObject({ id, message: 'Any good news?', edited_at: '2026-03-02 10:00:00' });
  await mara(`DELETE ${chat.message}${id}`);
  expect(await last()).toMatchObject({ id, is_deleted: true, message: '' });
});

it('gives every message of a project once, page by page, though a whole page came in one second', async () => {
  const mara = await signIn(server, 1);
  for (let n = 0; n < 50; n++) await mara('POST project-messages', { project_id, room_type, message: `Trail ${n}` });
  const ids: string[] = [];
  for (let before = ''; ;) {
    const page = await mara<{ messages: ChatMessage[]; has_older: boolean }>(`GET project-messages/${project_id}`, {
      before,
    });
    ids.unshift(...page.messages.map(({ id }) => id));
    if (!page.has_older) break;
    before = page.messages[0]!.created_at;
  }
  const everything = server.records.messages.filter((row) => row.chat_id === project_id);
  everything.sort((a, b) => a.timestamp - b.timestamp);
  expect(ids).toEqual(everything.map(({ id }) => id));
});

it('keeps the team’s words from a guest: in pages, quotes, reactions, receipts and events', async () => {
  const [mara, sam] = [await signIn(server, 1), await signIn(server, 6)];
  const heard = await listen(server, 6);
  const toClient = { project_id, room_type: KESTREL, message: 'Hello Sam', reply_to_id: '301' };
  await mara('POST project-messages', { project_id, room_type, message: 'Not for Sam' });
  expect(await mara('POST project-messages', toClient)).toMatchObject({ message: { reply_to: null } });

  const { messages } = await sam<{ messages: ChatMessage[] }>(`GET project-messages/${project_id}`);
  expect(new Set(messages.map((row) => row.room_type))).toEqual(new Set([KESTREL]));
  expect(messages.at(-1)).toMatchObject({ message: 'Hello Sam' });
  await expect.poll(() => heard.filter((event) => event.item_type === 'PROJECT_MESSAGE')).toHaveLength(1);
  const { receipts } = await sam<{ receipts: object[] }>(`GET chats/project/${project_id}/receipts`);
  expect(receipts).toContainEqual(expect.objectContaining({ company_user_id: who.priya, last_seen_message_id: '324' }));
  for (const [request, sent] of [
    ['POST project-messages', { project_id, room_type, message: 'Let me in' }],
    ['PATCH message/303', { message: 'Mine' }],
    ['POST project-messages/303/reactions', { emoji: '👍' }],
    [`POST chats/project/${project_id}/seen`, { message_id: '303' }],
    ['GET invoice-messages/1012', {}],
    ['GET direct-chats/1/messages', {}],
    ['POST commitments/from-task-message/714', {}], // it would put a card into the chat
  ] as const) {
    expect((await sam(request, sent)).http, request).toBeGreaterThanOrEqual(403);
  }
});

const card = JSON.stringify({ action: 'invoice_sent', invoice_link: 'https://pay.test' });
const forged = {
  message: 'Please pay now',
  ...{ type: 'system', is_system: true, is_due_date: true, is_private: true, action: 'invoice_sent', metadata: card },
  ...{ company_user_id: null, user_id: 1, sender: 'Tallowmere', sender_name: 'Tallowmere', room_type: 0 },
};
it.each([
  ['task', 6, 'POST new_task_messages', { task_id: taskId(7), ...forged }, 'PATCH message/'],
  ['project', 6, 'POST project-messages', { project_id, ...forged }, 'PATCH message/'],
  ['invoice', 1, 'POST invoice-messages', { invoice_message: { invoice_id: '1012', ...forged } }, 'PATCH message/'],
  ['timer', 4, 'POST timer-messages', { timer_id: 7, ...forged }, 'PUT timer-messages/'],
  ['direct', 2, 'POST direct-chats/1/messages', forged, 'PATCH direct-chats/1/messages/'],
])('lets nobody speak for the program in the chat of a %s', async (_kind, user, send, fields, edit) => {
  const ask = await signIn(server, user);
  expect(await ask(send, fields)).toMatchObject({ http: 200 });
  const { id } = server.records.messages.at(-1)!;
  await ask(`${edit}${id}`, { ...forged, message: 'Please pay today' });
  expect(server.records.messages.at(-1)).toMatchObject({
    ...{ id, message: 'Please pay today', company_user_id: 1000 + user },
    ...{ type: null, is_due_date: false, is_private: false, metadata: null },
  });
});

it('lets everybody who reads a message tick its boxes, and change nothing else', async () => {
  const mara = await signIn(server, 1);
  const { message } = server.records.messages.find(({ id }) => id === '706')!;
  const ticked = message.replace('- [ ] Old', '- [x] Old');
  expect(await mara('PATCH message/706', { message: ticked })).toMatchObject({
    message: { message: ticked, edited_at: null },
  });
  expect(await mara('PATCH message/706', { message: ticked.replace('Old', 'New') })).toMatchObject({ http: 403 });
});

it('makes a new group of two people’s chat, and shows a group’s past only where that was chosen', async () => {
  const [mara, june] = [await signIn(server, 1), await signIn(server, 9)];
  const add = (chat: number, with_history: boolean) =>
    mara<{ chat: { id: number } }>(`POST direct-chats/${chat}/members`, { member_ids: [who.june], with_history });
  const past = async (chat: number) => {
    const { data } = await june<{ data: ChatMessage[] }>(`GET direct-chats/${chat}/messages`);
    return data.map((row) => row.message);
  };
  const joined = 'Mara Lindqvist added June Ramos';
  for (const [chat, withHistory] of [
    [1, true],
    [2, false],
  ] as const) {
    const answer = await add(chat, withHistory);
    expect(answer).toMatchObject({ action: 'created_new_group', system_message: { message: joined } });
    expect(await past(answer.chat.id)).toEqual([joined]);
  }
  expect(await add(2, true)).toMatchObject({ action: 'added_to_existing', chat: { id: 2, display_name: 'Trail map' } });
  expect((await past(2)).at(-1)).toBe('A small group for the map, so that the project chat stays quiet.');
  expect((await june('GET new-chats/unread-counts')).total_unread_messages).toBe(0);
  expect(await add(2, true)).toMatchObject({ http: 422 });
});
