import { read, utils } from '@e965/xlsx';
import { afterEach, expect, test, vi } from 'vitest';
import { saveFile } from '#core/api/saveFile.ts';
import { exportRecords } from './exportRecords.ts';

vi.mock('#core/api/saveFile.ts', () => ({ saveFile: vi.fn() }));
afterEach(() => void vi.useRealTimers());

const RECORDS = [
  { ID: 7, Earned: '$1,234.50', Client: 'Birch "& Co"', Time: 1.5, Task: null },
  { ID: 8, Earned: '-$12.50', Client: undefined, Time: 0, Task: 'Ümlaut,\nline' },
];

async function saved(...[records, format]: Parameters<typeof exportRecords>) {
  await exportRecords(records, format, 'dailyreport');
  const [content, name] = vi.mocked(saveFile).mock.lastCall!;
  return { name, type: content.type, bytes: new Uint8Array(await content.arrayBuffer()) };
}

test('CSV: a mark of its encoding, quoted texts, bare numbers and a line end after each record', async () => {
  vi.setSystemTime('2026-08-05T14:03:09');
  const { name, type, bytes } = await saved(RECORDS, 'csv', '');
  expect([name, type]).toEqual(['dailyreport20260805140309.csv', 'text/csv;charset=utf8']);
  expect([...bytes.subarray(0, 3)]).toEqual([0xef, 0xbb, 0xbf]);
  expect(new TextDecoder().decode(bytes)).toBe(
    '"ID","Earned","Client","Time","Task"\r\n' +
      '7,"$1,234.50","Birch ""& Co""",1.5,"null"\r\n' +
      '8,"-$12.50","",0,"Ümlaut,\nline"\r\n',
  );
});

test.each([
  ['=1+1', `"'=1+1"`],
  ['@SUM(A1)', `"'@SUM(A1)"`],
  ['-2+3', `"'-2+3"`],
  ['-$12.50 ($80.00)', '"-$12.50 ($80.00)"'],
  ['- first draft', `"'- first draft"`],
])('CSV: no spreadsheet takes %s for a formula', async (text, written) => {
  const { bytes } = await saved([{ Task: text }], 'csv', '');
  expect(new TextDecoder().decode(bytes)).toBe(`"Task"\r\n${written}\r\n`);
});

test('XLSX: one sheet, with numbers as numbers and texts as they are', async () => {
  const { name, type, bytes } = await saved([...RECORDS, { ID: 9, Task: '=1+1' }], 'xls', '');
  expect([name.slice(-5), type]).toEqual(['.xlsx', 'application/octet-stream']);
  const book = read(bytes);
  expect(book.SheetNames).toEqual(['Sheet1']);
  expect(utils.sheet_to_json(book.Sheets['Sheet1']!, { header: 1 })).toEqual([
    ['ID', 'Earned', 'Client', 'Time', 'Task'],
    [7, '$1,234.50', 'Birch "& Co"', 1.5],
    [8, '-$12.50', undefined, 0, 'Ümlaut,\nline'],
    [9, undefined, undefined, undefined, '=1+1'],
  ]);
  expect(book.Sheets['Sheet1']!['E4']).toMatchObject({ t: 's' });
  expect(book.Sheets['Sheet1']!['E4'].f).toBeUndefined();
});
