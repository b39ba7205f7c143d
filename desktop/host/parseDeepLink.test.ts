/*
 * Checks which links name a task, and that others give undefined instead of throwing.
 */
import { expect, test } from 'vitest';
import { parseDeepLink } from './parseDeepLink.ts';

// "%E0%A4%A" breaks off within an escape, on which decodeURIComponent throws; "tallowmere:" parses
// but has no host.
test.each([
  ['tallowmere://task/42', '42'],
  ['tallowmere://task/abc%20def/more?x=1', 'abc def'],
  ['tallowmere://task//42', '42'],
  ['tallowmere://task/', undefined],
  ['tallowmere://task/%E0%A4%A', undefined],
  ['tallowmere://project/42', undefined],
  ['https://task/42', undefined],
  ['tallowmere:', undefined],
  ['', undefined],
  [undefined, undefined],
])('%j names the task %j', (link, taskId) => {
  expect(parseDeepLink(link)).toBe(taskId);
});
