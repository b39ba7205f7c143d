import type { CellObject } from '@e965/xlsx';
import { loadOnDemand } from './loadOnDemand.ts';

/** The lines of a workbook's first sheet that say anything, as it shows them. Days are "2026-04-03", whatever it shows. */
export async function readWorkbook(bytes: Uint8Array): Promise<string[][]> {
  const { read, utils } = await loadOnDemand(() => import('@e965/xlsx'));
  const { SheetNames, Sheets } = read(bytes, { cellDates: true, raw: true });
  const sheet = Sheets[SheetNames[0] ?? ''] ?? {};
  for (const cell of Object.values(sheet) as readonly Partial<CellObject>[]) {
    // As it looks, a date may have the day or the month first. A time alone is one of 1899.
    if (cell.v instanceof Date && cell.v.getUTCFullYear() > 1900) cell.w = writeDay(cell.v);
  }
  return utils
    .sheet_to_json<string[]>(sheet, { header: 1, raw: false, defval: '' })
    .filter((line) => line.some((text) => text.trim()));
}

/** With its time, if there is one, to the second. */
function writeDay(date: Date): string {
  const text = new Date(Math.round(date.getTime() / 1000) * 1000).toISOString();
  return text.slice(0, 19).replace('T', ' ').replace(' 00:00:00', '');
}

/** How zip files begin, and workbooks of the old form. */
const STARTS = ['PK\x03\x04', '\xd0\xcf\x11\xe0'];
/** Some tools save a page with a table under the name of the old form. */
const PAGE = /^(?:\xef\xbb\xbf)?\s*<(?:!doctype|html|head|meta|table|\?xml)\b/i;

export function isWorkbook(bytes: Uint8Array): boolean {
  const start = String.fromCharCode(...bytes.subarray(0, 100));
  return STARTS.some((mark) => start.startsWith(mark)) || PAGE.test(start);
}
