/*
 * Follows one function made by `createOnce` through repeated tries, with mocks for sending and for
 * looking. What the first try leaves behind decides the path of the next: an unknown outcome keeps
 * what was sent, so `find` runs before `send`, while a refusal clears it.
 */
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '../records/result.ts';
import { createOnce } from './createOnce.ts';

type Answer = ServiceResult<{ id: number }>;

const made: Answer = { success: true, id: 1 };

test.each<[string, Answer, 'refused' | 'unknown']>([
  ['the connection broke', { success: false, error: 'The server does not answer.' }, 'unknown'],
  ['the wait was ended', { success: false, aborted: true }, 'unknown'],
  ['the answer lacked its record', { success: false, status: 200, aborted: true }, 'unknown'],
  ['a gateway gave up', { success: false, status: 504 }, 'unknown'],
  ['the server refused', { success: false, status: 422, message: 'No.' }, 'refused'],
  ['the sender has signed out', { success: false, signedOut: true }, 'refused'],
])('after %s the next try looks for the record only if there may be one', async (_, failure, outcome) => {
  const send = vi.fn<(sent: string) => Promise<Answer>>().mockResolvedValueOnce(failure).mockResolvedValue(made);
  const find = vi.fn<() => Promise<Answer | undefined>>().mockResolvedValue(made);
  // Made anew for each case, because the unanswered try is kept inside the function.
  const create = createOnce(send, find);
  expect(await create('first')).toEqual({ outcome, answer: failure });
  expect(await create('second')).toEqual({ outcome: 'done', answer: made });
  // After an unknown outcome `find` gets the old text and the new one, and its success makes a
  // second sending needless.
  expect(find.mock.calls).toEqual(outcome === 'unknown' ? [['first', 'second']] : []);
  expect(send).toHaveBeenCalledTimes(outcome === 'unknown' ? 1 : 2);
});

test('nothing is sent while nobody can look; what the server never got is sent again', async () => {
  const lost = { success: false } as const;
  const send = vi.fn<(sent: string) => Promise<Answer>>().mockResolvedValueOnce(lost).mockResolvedValue(made);
  // The first look fails, so "first" stays held and nothing is sent; the second finds no record,
  // which allows sending again.
  const find = vi.fn<() => Promise<Answer | undefined>>().mockResolvedValueOnce(lost).mockResolvedValue(undefined);
  const create = createOnce(send, find);
  await create('first');
  expect(await create('again')).toMatchObject({ outcome: 'unknown' });
  expect(send).toHaveBeenCalledOnce();
  expect(await create('again')).toMatchObject({ outcome: 'done' });
  expect(send).toHaveBeenCalledTimes(2);
});
