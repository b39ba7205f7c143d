import { expect, test } from 'vitest';
import { sampleImportRow } from '#testing/samples/importRow.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { describeRefusals, inFile } from './refusedRows.ts';

test('refused rows have their numbers in the file, though incomplete ones were not sent', () => {
  const complete = sampleImportRow({ parsedDate: '2026-11-01', matchedUser: sampleCompanyUser({ id: 7 }), hours: 1 });
  const rows = [complete, sampleImportRow(), complete, complete, complete].map((data, at) => ({ id: at + 2, data }));
  const refusals = [
    { row: 1, message: 'No task.' },
    { row: 2, message: 'No task.' },
    { row: 3, message: 'No task.' },
    { row: 4, message: 'No day.' },
  ];
  const refused = inFile(refusals, rows);
  expect(refused.map(({ row }) => row)).toEqual([2, 4, 5, 6]);
  expect(describeRefusals(refused)).toBe('No task. (row 2, 4–5) No day. (row 6)');
});
