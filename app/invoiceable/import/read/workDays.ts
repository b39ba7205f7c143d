import { type DateStart, dayReader } from '#core/lib/dayReader.ts';

type DayReader = (cell: string) => string | undefined;

/** Gives what reads the day, "YYYY-MM-DD", out of a cell of a column. `start` counts where the column leaves it open. */
export function workDayReader(column: readonly string[], start: DateStart): DayReader {
  const cells = [...new Set(column)]; // thousands of rows have few days
  const read = dayReader(cells.map(withDay), undefined, start);
  const days = new Map(cells.map((cell) => [cell, read(withDay(cell))]));
  return (cell) => days.get(cell);
}

/** The cells that have their month or their day first, as nothing in their column tells. */
export function openDates(column: readonly string[]): ReadonlySet<string> {
  const [month, day] = [workDayReader(column, 'month'), workDayReader(column, 'day')];
  const isOpen = (cell: string) => Boolean(month(cell) && day(cell)) && month(cell) !== day(cell);
  return new Set(column.filter(isOpen));
}

/** What spreadsheets and databases write without marks. */
function withDay(cell: string): string {
  const text = cell.trim();
  if (/^(?:19|20)\d{2}$/.test(text)) return `${text}-01-01`;
  if (/^(?:19|20)\d{6}$/.test(text)) return `${text.slice(0, 4)}-${text.slice(4, 6)}-${text.slice(6)}`;
  const serial = /^\d{5}(?:\.\d+)?$/.test(text) ? Number(text) : 0;
  if (serial <= 40_000 || serial >= 60_000) return text;
  return new Date(Date.UTC(1899, 11, 30 + Math.floor(serial))).toISOString().slice(0, 10);
}
