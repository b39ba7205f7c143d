/*
 * Tests how a chat message becomes a commitment, from capture to the author's answer. Each test
 * gets its own server with a fixed clock and with Theo and Priya signed in. The capture helper
 * posts as Theo, captures as Priya and returns the path that the tests then confirm or decline.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ChatMessage } from '#core/records/chat.ts';
import type { Commitment } from '#core/records/planning.ts';
import { testClock } from '../../clock.ts';
import { AGENCY, taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let theo: Ask;
let priya: Ask;
beforeEach(async () => {
  // The fixed Monday is what lets "by Friday" be expected as 2026-03-06 below.
  server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') }); // a Monday
  [theo, priya] = [await signIn(server, 4), await signIn(server, 2)];
});
afterEach(() => server.close());

/** Theo promises something in a task's chat, and Priya captures it. */
async function capture(promise: string): Promise<string> {
  const { message } = await theo<{ message: ChatMessage }>('POST new_task_messages', {
    task_id: taskId(7),
    room_type: AGENCY,
    message: promise,
  });
  // The second capture of the same message must find the first one instead of adding another
  // commitment.
  const path = `POST commitments/from-task-message/${message.id}`;
  expect([await priya(path), await priya(path)]).toMatchObject([{ reused: false }, { reused: true }]);
  // Only the first "task" in the path is replaced, which leads to the route for direct messages.
  // That one refuses a message from a task's chat.
  expect(await theo(path.replace('task', 'direct'))).toMatchObject({ http: 422 });
  return `commitments/${server.records.commitments.at(-1)!.id}`;
}

/**
 * Messages without metadata carry no card and are skipped.
 */
const cards = (messages: readonly object[]) =>
  messages.flatMap((message) => {
    const { id, metadata } = message as { readonly id?: string; readonly metadata?: string | null };
    return metadata ? [{ id, ...(JSON.parse(metadata) as object) }] : [];
  });

/** What Theo has promised and agreed to. */
async function promises(): Promise<readonly Commitment[]> {
  const { commitments } = await theo<{ commitments: Commitment[] }>('GET commitments');
  return commitments.filter((row) => row.made_by_company_user_id === who.theo);
}

it('makes a promise of a message once its author agrees, and tells the whole chat', async () => {
  const heard = await listen(server, 1);
  const promise = await capture('<p>The islands are <b>apart</b> by Friday</p>');
  // A proposal is not listed until its author has agreed.
  expect(await promises()).toEqual([]);
  expect(await priya(`POST ${promise}/confirm`)).toMatchObject({ http: 403 });
  expect(await theo(`POST ${promise}/confirm`, { due_date: '2026-03-07T16:30:00.000Z' })).toMatchObject({ http: 200 });
  // Once confirmed, the proposal counts as answered, so declining it comes too late.
  expect(await theo(`POST ${promise}/decline`)).toMatchObject({ http: 409 });
  expect(await promises()).toMatchObject([
    {
      description: 'The islands are apart by Friday',
      due_date: '2026-03-07 16:30:00',
      made_to: { id: who.priya },
      task: { id: taskId(7) },
    },
  ]);
  // Messages reach the listener on their own time, so the test waits for both the first card and
  // its update.
  await expect.poll(() => cards(heard)).toHaveLength(2);
  const [asked, agreed] = cards(heard);
  expect(asked).toMatchObject({ action: 'commitment_pending', suggested_due_date: '2026-03-06' });
  // The update is the same message with the same fields, apart from the new action and the
  // confirmed date.
  expect(agreed).toEqual({ ...asked, action: 'commitment_confirmed', confirmed_due_date: '2026-03-07 16:30:00' });
});

it('keeps nothing that its author calls no promise', async () => {
  const promise = await capture('Somebody should call the printer');
  await theo(`POST ${promise}/decline`);
  expect(await promises()).toEqual([]);
  const { messages } = await theo<{ messages: ChatMessage[] }>(`GET tasks/${taskId(7)}/messages-initial/0`);
  expect(cards(messages).at(-1)).toMatchObject({ action: 'commitment_declined', suggested_due_date: null });
});
