import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ChatMessage } from '#core/records/chat.ts';
import { type TestClock, testClock } from '../../clock.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let clock: TestClock;
let server: Sandbox;
let mara: Ask;
let theo: Ask;
beforeEach(async () => {
  clock = testClock('2026-08-05 12:00:00Z');
  server = await startSandbox({ clock });
  [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
});
afterEach(() => server.close());

const unreadOf = async (ask: Ask) =>
  (await ask<{ total_unread_messages: number }>('GET new-chats/unread-counts')).total_unread_messages;

it('carries a conversation between who did the work and the owners', async () => {
  const before = await unreadOf(theo);
  const { timer_message: asked } = await mara<{ timer_message: ChatMessage }>('POST timer-messages', {
    timer_id: 7,
    message: 'Which valleys?',
    room_type: 0,
  });
  const question = asked.id;
  expect(await unreadOf(theo)).toBe(before + 1);
  clock.pass(60);
  const reply = { message: 'All of them', room_type: 0, reply_to_id: question };
  const { timer_message } = await theo('POST timer-messages', { ...reply, timer_id: 7 });
  expect(timer_message).toMatchObject({
    sender_name: 'Theo Okafor',
    created_at: '2026-08-05 12:01:00',
    reply_to: { id: question, message: 'Which valleys?', sender_name: 'Mara Lindqvist' },
  });
  expect(await unreadOf(theo)).toBe(before);

  await mara(`PUT timer-messages/${question}`, { message: 'Which valleys exactly?' });
  const room = await theo('GET timer-messages/7');
  expect(room.messages).toMatchObject([{ message: 'Which valleys exactly?', edited_at: expect.any(String) }, reply]);
  expect(room.participants).toMatchObject([
    { name: 'Theo Okafor' },
    { name: 'Mara Lindqvist', default_user_rate: null },
  ]);
  await mara(`DELETE timer-messages/${question}`);
  expect((await theo('GET timer-messages/7')).messages).toMatchObject([{ reply_to: { message: null } }]);
});

it.each<[request: string, sent: Readonly<Record<string, unknown>>, http: number]>([
  ['GET timer-messages/2', {}, 403], // about Mara's time
  ['POST timer-messages', { timer_id: 2, message: 'Hello' }, 403],
  ['POST timer-messages', { timer_id: 7, message: ' ' }, 422],
  ['PUT timer-messages/501', { message: 'Never mind' }, 403], // Priya's
  ['DELETE timer-messages/501', {}, 403],
  ['DELETE timer-messages/601', {}, 404], // of a task
])('refuses a member "%s" with %o', async (request, sent, http) => {
  expect(await theo(request, sent)).toMatchObject({ http });
});
