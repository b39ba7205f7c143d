import { type Table, toTable } from '#core/lib/readTable.ts';
import { namesTimerColumns } from '../timerColumns.ts';

/** A file of worked time. */
export interface TimerTable extends Table {
  /** The number of the first of its rows, as spreadsheets count them: 2 without anything above the names of the columns. */
  readonly firstRow: number;
}

/** The names of the columns may stand below a title and a few words. */
const LONGEST_TITLE = 20;

export function toTimerTable(lines: readonly (readonly string[])[]): TimerTable {
  const isUsed = (line: readonly string[]) => line.some((text) => text.trim());
  const named = lines.slice(0, LONGEST_TITLE).findIndex(namesTimerColumns);
  const head = named < 0 ? lines.findIndex(isUsed) : named;
  return { ...toTable(lines.slice(head, lines.findLastIndex(isUsed) + 1)), firstRow: head + 2 };
}
