/*
 * Checks that `updateGlobalProfile` resolves to a failed result with a fitting message, whether
 * the server refuses, answers with a failure or can't be reached.
 */
import { expect, test, vi } from 'vitest';
import { NO_ANSWER } from '../api/noAnswer.ts';
import { updateGlobalProfile } from './members.ts';

test.each([
  ['what the server refuses', () => Response.json({ message: 'Taken' }, { status: 422 }), 'Taken'],
  ['what it says in its own form', () => new Response('Taken', { status: 422 }), 'HTTP 422: Taken'],
  ['a dead line', () => Promise.reject(new TypeError('Failed to fetch')), NO_ANSWER],
  ['a failure of its own', () => Response.json({ success: false, message: 'No' }), 'No'],
])('a profile that is not saved says why: %s', async (_, answer, message) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Calling `answer` inside `fetch` creates the rejected promise only when the request is made.
  vi.stubGlobal('fetch', async () => answer());
  expect(await updateGlobalProfile({ name: 'Ada' })).toMatchObject({ success: false, message });
});
