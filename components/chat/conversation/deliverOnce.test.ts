/*
 * Plays forty steps picked by chance against an in-memory server that refuses messages and loses
 * answers, then checks that the conversation shows just what the server stored, in the same order.
 * Server and steps draw from one seeded sequence, and the timers decide who draws next, so a seed
 * need not replay a run exactly. The comparisons come after `repair`, once everything unsent has
 * been resent and the older pages are loaded.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { present } from '#core/lib/clock.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import { type Answer, CHAT_KINDS, type Page } from './chatKinds.ts';
import { createConversation } from './createConversation.ts';

vi.mock('#ui/toasts/toastFailure.ts');
beforeEach(() => {
  startSession(sampleUserData());
  // Unsent messages outlive their conversation, and the test waits for none to be left in any
  // chat.
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
});

const PAGE = 5;
const LOST = { success: false, aborted: true } as const;
const REFUSED = { success: false, status: 422 } as const;

/** The same numbers from 0 to 1 for the same seed. */
function chancesOf(seed: number) {
  // The product stays below 2 ** 53, so the arithmetic is exact.
  let last = seed;
  return () => (last = (last * 1_664_525 + 1_013_904_223) % 2 ** 32) / 2 ** 32;
}

/** A server that refuses, dies and loses answers, by chance, until it is told to stop. */
function startServer(type: 'task' | 'direct', chance: () => number) {
  const kind = CHAT_KINDS[type];
  const stored: ChatMessage[] = [];
  let isSound = false;
  const wait = () => new Promise((done) => setTimeout(done, chance() * 3));
  function put(fields: Partial<ChatMessage> = {}): ChatMessage {
    // Gives each message a later time than the last, even within one millisecond: after 1000 comes
    // 1001.
    const timestamp = Math.max(present(), (stored.at(-1)?.timestamp ?? 0) + 1);
    const message = messageAt(0, { id: `s${stored.length}`, timestamp, ...fields });
    stored.push(message);
    return message;
  }
  async function pageBefore(end: number): Promise<Answer<Page>> {
    const start = Math.max(0, end - PAGE);
    // Cut before the wait, so a message stored meanwhile is missing from the answer. Of 12
    // messages the pages hold 7 to 11, 2 to 6, then 0 and 1, with nothing older.
    const messages = stored.slice(start, end);
    await wait();
    if (!isSound && chance() < 0.2) return LOST;
    return { success: true, messages, older: start > 0 ? () => pageBefore(start) : undefined };
  }
  vi.spyOn(kind, 'load').mockImplementation(() => pageBefore(stored.length));
  vi.spyOn(kind, 'send').mockImplementation(async (_, { id, text }) => {
    await wait();
    // One draw decides it all: below 0.1 refused, below 0.25 lost before storing, below 0.45
    // stored with its answer lost.
    const luck = isSound ? 1 : chance();
    if (luck < 0.25) return luck < 0.1 ? REFUSED : LOST;
    // Where our ids are taken, a second try finds the first. Elsewhere it is stored again, so a
    // needless resend shows up as a double.
    const known = kind.takesOurIds && stored.find((message) => message.id === id);
    const message = known || put({ message: text, company_user_id: ME, ...(kind.takesOurIds && { id }) });
    await wait();
    return luck < 0.45 ? LOST : { success: true, stored: message };
  });
  return { stored, put, wait, repair: () => void (isSound = true) };
}

test.each([
  ['task', 1],
  ['direct', 5],
  ['direct', 34],
  ['direct', 62],
  ['direct', 118],
] as const)('each message of a %s chat stands there once, whatever happened before (%i)', async (type, seed) => {
  const chance = chancesOf(seed);
  const { stored, put, wait, repair } = startServer(type, chance);
  const open = () => {
    const chat = createConversation(type, seed, {
      viewer: () => ({ id: ME, name: 'Mara' }),
      shownRoom: () => 0,
      totalUnread: () => undefined,
    });
    return { ...chat, close: chat.open(), shown: () => [...chat.state().messages.values()].flat() };
  };
  let chat = open();
  const sent: string[] = [];
  const steps = [
    () => {
      // Just two texts, so that equal ones often meet and text alone can't tell them apart.
      sent.push(chance() < 0.7 ? 'ok' : 'yes');
      return chat.actions.send({ text: sent.at(-1)! }, 0);
    },
    () => {
      const failed = chat.shown().find(({ delivery }) => delivery === 'not sent');
      return failed && chat.actions.resend(failed.id);
    },
    () => {
      const message = put();
      if (chance() < 0.5) chat.receiveMessage({ item_type: 'DIRECT_CHAT_MESSAGE', chat_id: seed, message });
      else chat.interrupt();
    },
    () => chat.load(),
    wait,
    () => {
      chat.close();
      chat = open();
    },
  ];
  const underWay: unknown[] = [];
  for (let step = 0; step < 40; step++) {
    // The power favours the first steps: sending gets about 30% of the draws instead of a sixth,
    // reopening about 11%.
    const work = steps[Math.floor(chance() ** 1.5 * steps.length)]!();
    // Mostly not awaited, so that sends, loads and reopenings overlap.
    if (chance() < 0.3) await work;
    underWay.push(work);
  }
  await Promise.all(underWay);

  repair();
  await vi.waitFor(async () => {
    chat.load();
    await Promise.all(chat.shown().map(({ id, delivery }) => delivery && chat.actions.resend(id)));
    expect(unsentTexts.now().size).toBe(0);
  });
  await vi.waitFor(() => expect(chat.state().isLoading).toBe(false));
  while (chat.actions.hasOlder()) await chat.actions.loadOlder(0);
  const own = stored.filter(({ company_user_id }) => company_user_id === ME).map(({ message }) => message);
  // Sorted, since this counts the texts only; the next check compares the order.
  expect(own.toSorted()).toEqual(sent.toSorted());
  await vi.waitFor(() => expect(chat.shown().map(({ id }) => id)).toEqual(stored.map(({ id }) => id)));
  chat.close();
});
