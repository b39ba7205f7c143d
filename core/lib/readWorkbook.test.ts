/*
 * Checks that a workbook is read as lines of text, using files that the tests write themselves
 * with the spreadsheet library. The largest case covers dates, times, amounts and a hidden sheet
 * in both the newer and the older format. Others cover cells at the far edges of a sheet, a web
 * page with a table, a broken file, and the first bytes by which a workbook is told from other
 * files.
 */
import { type BookType, utils, write } from '@e965/xlsx';
import { expect, test } from 'vitest';
import { isWorkbook } from './isWorkbook.ts';
import { toTable } from './readTable.ts';
import { readWorkbook } from './readWorkbook.ts';

/**
 * Makes one byte of each letter, so the texts given may hold codes up to 0xFF.
 */
const bytesOf = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

/**
 * Writes a book of three sheets, the first hidden, so that "Time" is the one to be read. Its cells
 * hold raw numbers with a display format, because the reader has to weigh one against the other.
 */
function workbook(bookType: BookType): Uint8Array<ArrayBuffer> {
  const sheet = utils.aoa_to_sheet([['Day', 'Begin', 'Hours', 'Rate', 'Entered']]);
  utils.sheet_add_aoa(sheet, [['31/12/2026', null, 2]], { origin: 'A4' });
  // The format shows a day and month without the year; the full date 2026-04-03 is expected all
  // the same.
  sheet['A2'] = { t: 'n', v: 46_115, z: 'd mmm' };
  sheet['B2'] = { t: 'n', v: 9.5 / 24, z: 'h:mm AM/PM' };
  sheet['C2'] = { t: 'n', v: 25.5 / 24, z: '[h]:mm' };
  sheet['D2'] = { t: 'n', v: 1234.5, z: '"$"#,##0.00' };
  sheet['E2'] = { t: 'n', v: 46_115 + 9.1 / 24, z: 'm/d/yy h:mm' };
  // The format would show 7, but the digits it hides must survive: 7.33333333333 is expected.
  // Likewise 87.5 below must not become 88.
  sheet['C3'] = { t: 'n', v: 22 / 3, z: '0' };
  sheet['D3'] = { t: 'n', v: 87.5, z: '"$"0' };
  // The sheet claims 1,048,576 rows, yet four lines are expected back.
  sheet['!ref'] = 'A1:E1048576'; // as after a look at the end of the sheet
  const book = utils.book_new(utils.aoa_to_sheet([['Ada']]), 'People');
  book.Workbook = { Sheets: [{ Hidden: 1 }] };
  utils.book_append_sheet(book, sheet, 'Time');
  utils.book_append_sheet(book, utils.aoa_to_sheet([['Other']]), 'Notes');
  return new Uint8Array(write(book, { type: 'array', bookType }) as ArrayBuffer);
}

test.each(['xlsx', 'biff8'] as const)(
  'the first sheet that a workbook shows is read as it looks, its days and numbers exactly: %s',
  async (type) => {
    expect(await readWorkbook(workbook(type))).toEqual([
      ['Day', 'Begin', 'Hours', 'Rate', 'Entered'],
      ['2026-04-03', '9:30 AM', '25:30', '$1,234.50', '2026-04-03 09:06:00'],
      ['', '', '7.33333333333', '87.5'],
      ['31/12/2026', '', '2'],
    ]);
  },
);

// The far row is reached, so its line number counts; the far column is beyond those kept, which
// leaves its line empty.
test.each([
  ['last row', 'B1048576', 1_048_576, ['', 'far']],
  ['last column', 'XFD3', 3, []],
])('a cell in the %s leaves room for the others', async (_, far, count, end) => {
  const sheet = utils.aoa_to_sheet([['Day', 'Hours'], ['31/12/2026']]);
  utils.sheet_add_aoa(sheet, [['far']], { origin: far });
  const lines = await readWorkbook(
    new Uint8Array(write(utils.book_new(sheet), { type: 'array', bookType: 'xlsx' }) as ArrayBuffer),
  );
  expect([lines.length, lines[0], lines[1], lines.at(-1)]).toEqual([count, ['Day', 'Hours'], ['31/12/2026'], end]);
  expect(toTable(lines).columns).toHaveLength(2);
});

// "03/04/2026" and "1,5" mean different things in different countries, so they must come back as
// text, not as a converted date or number.
test('a page with a table is read as it stands there', async () => {
  const page = '<table><tr><td>PK</td><td>Café</td></tr><tr><td>03/04/2026</td><td>1,5</td></tr></table>';
  expect(await readWorkbook(new Uint8Array(new TextEncoder().encode(page)))).toEqual([
    ['PK', 'Café'],
    ['03/04/2026', '1,5'],
  ]);
});

test('a broken workbook is refused', async () => {
  await expect(readWorkbook(bytesOf('PK\x03\x04 and no more'))).rejects.toThrow();
});

// The letters "PK" alone are not enough, as a text file may begin with them; the two bytes after
// them decide.
test.each([
  ['PK;Caf\xe9\n03/04/2026;1,5', false],
  ['\x89PNG\r\n\x1a\n', false],
  ['PK\x03\x04', true],
  ['\xd0\xcf\x11\xe0', true],
  [' <table><tr>', true],
])('a file that begins with %j is a workbook: %s', (start, expected) => {
  expect(isWorkbook(bytesOf(start))).toBe(expected);
});
