/*
 * Checks how a text kept for a whole chat joins the one typed in a room.
 */
import { expect, test } from 'vitest';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { takeOverDraft } from './takeOverDraft.ts';

test.each([
  ['', 'ok', 'ok'],
  ['ok', 'ok', 'ok'], // another window has just brought it
  ['I look', 'ok', 'I look\nok'],
])('to %j in a room comes %j, which an earlier version has kept for the chat: %j', async (typed, left, expected) => {
  unsentTexts.keep('chat task t1 101', { text: typed });
  unsentTexts.keep('chat task t1', { text: left });
  await takeOverDraft('chat task t1 101', { type: 'task', id: 't1', room: 101 });
  // The array must match in length too, so a draft left at the former place would fail this.
  expect([...unsentTexts.now()]).toMatchObject([['chat task t1 101', { text: expected }]]);
});
