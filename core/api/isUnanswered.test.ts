/*
 * Puts each failure through both checks, which part ways at the gateway: a 502 is an answer, yet
 * the work may still be done.
 */
import { expect, test } from 'vitest';
import type { ServiceFailure } from '../records/result.ts';
import { isUnanswered, isUnreachable } from './isUnanswered.ts';

// `aborted` outweighs a status of 200, and `signedOut` makes both false even without a status. The
// status "error" becomes NaN, which is never 500 or more.
test.each([
  ['no answer', { success: false, error: 'Failed to fetch' }, true, true],
  ['a wait that was ended', { success: false, aborted: true }, true, true],
  ['an answer that could not be read', { success: false, status: 200, aborted: true }, true, true],
  ['a gateway', { success: false, status: 502 }, true, false],
  ['a refusal', { success: false, status: 422 }, false, false],
  ['a refusal with HTTP 200', { success: false, status: 200, message: 'No' }, false, false],
  ['a refusal in words', { success: false, status: 'error' }, false, false],
  ['a sender who has signed out', { success: false, signedOut: true }, false, false],
] satisfies [string, ServiceFailure, boolean, boolean][])('after %s', (_, failure, mayBeDone, hasNoAnswer) => {
  expect([isUnanswered(failure), isUnreachable(failure)]).toEqual([mayBeDone, hasNoAnswer]);
});
