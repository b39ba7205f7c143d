/*
 * Checks that refusals, which count from 1 among the rows sent, are renumbered by the ids of those
 * rows and then joined by reason: 2, 4, 5 become "2, 4–5".
 */
import { expect, test } from 'vitest';
import { describeRefusals, inFile } from './refusedRows.ts';

test('refused rows have their numbers in the file, though others were not sent', () => {
  const sent = [2, 4, 5, 6].map((id) => ({ id }));
  const refusals = [
    { row: 1, message: 'No task.' },
    { row: 2, message: 'No task.' },
    { row: 3, message: 'No task.' },
    { row: 4, message: 'No day.' },
  ];
  const refused = inFile(refusals, sent);
  expect(refused.map(({ row }) => row)).toEqual([2, 4, 5, 6]);
  expect(describeRefusals(refused)).toBe('No task. (row 2, 4–5) No day. (row 6)');
});
