/*
 * Checks how the bytes of a text file become named columns and rows: first the encoding, then the
 * delimiter, then which lines and columns are kept. Small helpers write the same text in several
 * encodings, and the tests go through `readTable` with a Blob, as a caller would.
 */
import { expect, test } from 'vitest';
import { readTable } from './readTable.ts';

const utf16 = (text: string, isLittle: boolean) => {
  const view = new DataView(new ArrayBuffer(text.length * 2));
  for (let at = 0; at < text.length; at++) view.setUint16(at * 2, text.charCodeAt(at), isLittle);
  return new Uint8Array(view.buffer);
};
/**
 * Windows-1252 has the euro sign at 0x80; the other letters used here have the same number there
 * as in Unicode.
 */
const latin = (text: string) => Uint8Array.from(text, (letter) => ({ '€': 0x80 })[letter] ?? letter.charCodeAt(0));

/**
 * The accented letter and the euro sign show a wrong encoding, and the zip code loses its zero if
 * it is read as a number.
 */
const FILE = 'Client;Zip\r\nCafé €;04998\r\n';
test.each([
  ['UTF-8', new TextEncoder().encode(FILE)],
  ['UTF-8 with a mark', new TextEncoder().encode(`\uFEFF${FILE}`)],
  ['UTF-16', utf16(FILE, true)],
  ['UTF-16 with a mark', utf16(`\uFEFF${FILE}`, true)],
  ['UTF-16, the other way round', utf16(`\uFEFF${FILE}`, false)],
  ['Windows-1252', latin(FILE)],
])('a file may be in %s', async (_, bytes) => {
  const { columns, rows } = await readTable(new Blob([bytes]));
  expect([columns.map(({ label }) => label), rows]).toEqual([['Client', 'Zip'], [['Café €', '04998']]]);
});

// Delimiters inside quotes must not count. In the second case the quoted name holds three commas
// against two semicolons outside, and the semicolon still has to win.
test.each([
  ['commas', '"Name; first","Town, old",Rate\nAda,"York, UK",1', ['Name; first', 'Town, old', 'Rate']],
  ['semicolons', 'Name;"a,b,c,d";Rate\n"Ada ""A""";York;1,5', ['Name', 'a,b,c,d', 'Rate']],
  ['tabs', '\n\nName\tTown, land\tRate\nAda\tYork\t1', ['Name', 'Town, land', 'Rate']],
  ['what the file says', 'sep=;\r\nName;Town\r\nAda;York', ['Name', 'Town']],
  ['nothing', 'Name\nAda', ['Name']],
])('its cells may be parted by %s', async (_, text, labels) => {
  const { columns } = await readTable(new Blob([text]));
  expect(columns.map(({ label }) => label)).toEqual(labels);
});

// The third column has no name but is kept for its "HLH"; the empty ones after it go. Samples are
// trimmed and cut to 40 characters, whereas the rows keep their spaces and all 50.
test('columns are known by their place, whatever they are called; empty lines and columns are left out', async () => {
  const text = `Town, Town ,,\n\n,,HLH,,\n York ,${'x'.repeat(50)}\n`;
  expect(await readTable(new Blob([text]))).toEqual({
    columns: [
      { key: '0', label: 'Town', sample: 'York' },
      { key: '1', label: 'Town', sample: 'x'.repeat(40) },
      { key: '2', label: '', sample: 'HLH' },
    ],
    rows: [
      ['', '', 'HLH', '', ''],
      [' York ', 'x'.repeat(50)],
    ],
  });
  expect(await readTable(new Blob([]))).toEqual({ columns: [], rows: [] });
});

test('what stands beyond the names has a column, up to the 500th', async () => {
  const columnsOf = async (text: string) => (await readTable(new Blob([text]))).columns;
  // The second column is empty throughout, yet it stays, since a filled one follows and keys are
  // places.
  expect(await columnsOf('Name\nAda,,York')).toMatchObject([{ label: 'Name' }, { label: '' }, { sample: 'York' }]);
  expect(await columnsOf(',Name'.repeat(1_000))).toHaveLength(500);
});

test('a quote that never ends is no cell with the rest of the file', async () => {
  await expect(readTable(new Blob(['Name\nAda\n"Bo\nCy']))).rejects.toThrow('Quoted field unterminated (row 3)');
});
