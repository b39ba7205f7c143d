import { readTable, type Table, toTable } from './readTable.ts';
import { isWorkbook, readWorkbook } from './readWorkbook.ts';

/** Reads the first sheet of a workbook, or a text file, whose first line names the columns. Throws for any other file. */
export async function readSpreadsheet(file: Blob): Promise<Table> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  return isWorkbook(bytes) ? toTable(await readWorkbook(bytes)) : readTable(file);
}
