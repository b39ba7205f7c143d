/*
 * Checks that messages without an answer go out later by themselves, once and in their order,
 * while refused ones wait for their writer. The stubbed `send` takes its next trouble from a queue
 * and stores the message when there is none, so a test sets how long the server is away by filling
 * or emptying that queue. Most of the checks then compare the stored texts with the order of
 * writing. The retries are started through `retryAll` or, in the last test, by the timer of the
 * module under test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { present } from '#core/lib/clock.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { mergeIntoSession, startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import { CHAT_KINDS } from './chatKinds.ts';
import { createConversation } from './createConversation.ts';
import { unansweredMessages } from './unansweredMessages.ts';

// Replaces the toasts with empty mocks, since the failures here are provoked on purpose.
vi.mock('#ui/toasts/toastFailure.ts');

/**
 * Without a status nothing has answered at all; a 502 shows that at least a gateway did, and a 422
 * is a real refusal.
 */
const CUT_OFF: ServiceFailure = { success: false };
const BAD_GATEWAY: ServiceFailure = { success: false, status: 502 };
const REFUSED: ServiceFailure = { success: false, status: 422 };

let stored: ChatMessage[];
/** What the next requests get in place of an answer; then all are answered. */
let troubles: (ServiceFailure | undefined)[];
let tried: string[];
/** What never gets an answer. */
let hopeless: string | undefined;

beforeEach(() => {
  startSession(sampleUserData());
  // Kept texts outlive a conversation, so what an earlier test left would otherwise turn up in
  // this one.
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  [stored, troubles, tried, hopeless] = [[], [], [], undefined];
  for (const type of ['task', 'direct'] as const) {
    // Loading looks at the first trouble without using it up; only sending shifts the queue.
    vi.spyOn(CHAT_KINDS[type], 'load').mockImplementation(
      async () => troubles[0] ?? { success: true, messages: stored },
    );
    vi.spyOn(CHAT_KINDS[type], 'send').mockImplementation(async (_, { id, text }) => {
      tried.push(text);
      // The hopeless text fails without taking a trouble from the queue, so it doesn't change what
      // the other messages meet.
      const trouble = text === hopeless ? CUT_OFF : troubles.shift();
      if (trouble) return trouble;
      const message = messageAt(0, { id, message: text, timestamp: present() + stored.length, company_user_id: ME });
      stored.push(message);
      return { success: true, stored: message };
    });
  }
});

/**
 * A new id for each conversation keeps it apart from those that earlier tests opened.
 */
let chats = 0;
function open(type: 'task' | 'direct' = 'task') {
  const chat = createConversation(type, ++chats, {
    viewer: () => ({ id: ME, name: 'Mara' }),
    shownRoom: () => 0,
    totalUnread: () => undefined,
  });
  const { post, resend } = chat.actions;
  return { send: (text: string) => chat.actions.send({ text }, 0), post, resend, close: chat.open() };
}
const texts = () => stored.map(({ message }) => message);

test.each(['task', 'direct'] as const)(
  'what was written in a %s chat without a network arrives in its order when that is back, also with the chat closed',
  async (type) => {
    const { send, close } = open(type);
    troubles = Array<ServiceFailure>(9).fill(CUT_OFF);
    for (const text of ['1', '2']) await send(text);
    await Promise.all(['3', '4'].map(send));
    close();
    // Text 2 must not even be tried, or it could arrive before 1.
    expect(tried).not.toContain('2'); // as long as the first one can't leave
    troubles = [];
    await unansweredMessages.retryAll();
    expect(texts()).toEqual(['1', '2', '3', '4']);
    // A second round finds nothing left to send, so no text is stored twice.
    await unansweredMessages.retryAll();
    expect(texts()).toHaveLength(4);
  },
);

test('a new message goes after one without an answer, but does not wait for ever for one that never gets any', async () => {
  const { send } = open();
  troubles = [BAD_GATEWAY, BAD_GATEWAY]; // the server is back in the middle of the second message
  await send('1');
  await send('2');
  expect(texts()).toEqual(['1', '2']);
  hopeless = 'x';
  // `x` is never stored, yet all the texts written after it have to get through in their order.
  for (const text of ['x', '3', '4', '5', '6', '7']) await send(text);
  expect(texts()).toEqual(['1', '2', '3', '4', '5', '6', '7']);
});

test('what is written while a request hangs does not overtake it', async () => {
  const { send } = open();
  troubles = [{ success: false, aborted: true }];
  await Promise.all(['1', '2', '3'].map(send));
  await unansweredMessages.retryAll();
  expect(texts()).toEqual(['1', '2', '3']);
});

test('a message goes by itself when the network comes back in the middle of its "Try again"', async () => {
  const { post, resend } = open();
  troubles = [CUT_OFF, CUT_OFF];
  await post({ id: 'm1', text: '1' }, 0);
  // Both ways try the same message at the same moment, and it may be stored only once.
  await Promise.all([resend('m1'), unansweredMessages.retryAll()]);
  expect(texts()).toEqual(['1']);
});

test('what was refused waits for its writer, and so does all of somebody who works in another company by now', async () => {
  const { send, post } = open();
  // One trouble for each of the next three messages: 1 is refused, 2 and 3 get no answer.
  troubles = [REFUSED, CUT_OFF, CUT_OFF];
  await send('1');
  await send('2');
  expect(await post({ id: 'm3', text: '3' }, 0)).toMatchObject({ success: true }); // it goes by itself
  const { companyUser } = sampleUserData();
  // With another company user signed in, the retry must send nothing; the messages are still there
  // when the former one is back.
  mergeIntoSession({ companyUser: { ...companyUser, id: 7 } });
  await unansweredMessages.retryAll();
  expect(texts()).toEqual([]);
  mergeIntoSession({ companyUser });
  await unansweredMessages.retryAll();
  expect(texts()).toEqual(['2', '3']);
  troubles = [REFUSED];
  // `post` hands a refusal back to its caller and keeps no unsent text, unlike `send`, whose
  // refused 1 is still kept.
  expect(await post({ id: 'm4', text: '4' }, 0)).toEqual(REFUSED);
  expect([...unsentTexts.now().values()].map(({ text }) => text)).toEqual(['1']);
});

test('a server in trouble is asked more and more seldom', async () => {
  vi.useFakeTimers();
  const { send } = open();
  troubles = Array<ServiceFailure>(99).fill(BAD_GATEWAY);
  await Promise.all(['1', '2', '3'].map(send));
  tried = [];
  // The wait starts at 10 s and doubles before each retry, up to 300 s. Tries therefore fall at
  // about 10, 30, 70, 150 and 310 s, five within ten minutes; the next is due at 610 s. Only 1 is
  // tried, because 2 and 3 stay behind it.
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(tried).toEqual(['1', '1', '1', '1', '1']);
  troubles = [];
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  expect(texts()).toEqual(['1', '2', '3']);
  vi.useRealTimers();
});
