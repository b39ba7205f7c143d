import type { CellObject } from '@e965/xlsx';
import { loadOnDemand } from './loadOnDemand.ts';

/**
 * The lines of the first sheet that a workbook shows, from the top, blank ones too. The cells are as it shows them, but days
 * are "2026-04-03".
 */
export async function readWorkbook(bytes: Uint8Array): Promise<string[][]> {
  const { read, utils } = await loadOnDemand(() => import('@e965/xlsx'));
  const { SheetNames, Sheets, Workbook } = read(bytes, { ...FAST, cellDates: true, raw: true });
  const shown = SheetNames.find((_, at) => !Workbook?.Sheets?.[at]?.Hidden); // lists to choose from are often hidden
  const lines = Sheets[shown ?? SheetNames[0] ?? '']?.['!data'] ?? [];
  const textOf = (cell: CellObject | undefined) => {
    // As it looks, a date may have the day or the month first. A time alone is one of 1899.
    if (cell?.v instanceof Date && cell.v.getUTCFullYear() > 1900) return writeDay(cell.v);
    return cell ? utils.format_cell(cell) : '';
  };
  const texts = Array.from(lines, (line = []) => Array.from(line, textOf)); // blank ones are holes
  const width = Math.max(0, ...texts.map((line) => line.length));
  return texts.map((line) => [...line, ...Array<string>(width - line.length).fill('')]);
}

/** Thousands of lines must not stop the page. */
const FAST = { dense: true, cellHTML: false, cellFormula: false };

/** With its time, if there is one, to the second. */
function writeDay(date: Date): string {
  const text = new Date(Math.round(date.getTime() / 1000) * 1000).toISOString();
  return text.slice(0, 19).replace('T', ' ').replace(' 00:00:00', '');
}
