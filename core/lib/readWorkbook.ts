import type { CellObject } from '@e965/xlsx';
import { loadOnDemand } from './loadOnDemand.ts';

/** Nobody reads more of a table, but one cell at the end of a sheet may stand in its 16,384th. */
export const MOST_COLUMNS = 500;

/**
 * The lines of the first sheet that a workbook shows, from the top, blank ones too, each up to its last text. The cells are as
 * it shows them, but days are "2026-04-03", and numbers aren't rounded.
 */
export async function readWorkbook(bytes: Uint8Array): Promise<string[][]> {
  const { read, utils } = await loadOnDemand(() => import('@e965/xlsx'));
  const { SheetNames, Sheets, Workbook } = read(bytes, { ...FAST, cellDates: true, raw: true });
  const shown = SheetNames.find((_, at) => !Workbook?.Sheets?.[at]?.Hidden); // lists to choose from are often hidden
  const lines = Sheets[shown ?? SheetNames[0] ?? '']?.['!data'] ?? [];
  const textOf = (cell: CellObject | undefined) => {
    // As it looks, a date may have the day or the month first. A time alone is one of 1899.
    if (cell?.v instanceof Date && cell.v.getUTCFullYear() > 1900) return writeDay(cell.v);
    if (!cell) return '';
    const text = utils.format_cell(cell);
    return typeof cell.v === 'number' && isRounded(text, cell.v) ? String(Number(cell.v.toPrecision(12))) : text;
  };
  // Blank ones are holes.
  return Array.from(lines, (line = []) => {
    const texts = Array.from(line.slice(0, MOST_COLUMNS), textOf);
    return texts.slice(0, texts.findLastIndex(Boolean) + 1);
  });
}

/** Thousands of lines must not stop the page. */
const FAST = { dense: true, cellHTML: false, cellFormula: false };

/** 7.33 hours may be shown as "7", and $87.50 as "$88". */
function isRounded(text: string, value: number): boolean {
  if (!/^[^:%]*\d[^:%]*$/.test(text)) return false; // a time, or a share
  const digits = text.replace(/[^\d.-]/g, '');
  const decimals = digits.split('.')[1]?.length ?? 0;
  return Number(digits) !== value && Math.abs(Number(digits) - value) <= 0.5 / 10 ** decimals + Number.EPSILON;
}

/** With its time, if there is one, to the second. */
function writeDay(date: Date): string {
  const text = new Date(Math.round(date.getTime() / 1000) * 1000).toISOString();
  return text.slice(0, 19).replace('T', ' ').replace(' 00:00:00', '');
}
