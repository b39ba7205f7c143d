import { readTextLines } from './readTable.ts';
import { isWorkbook, readWorkbook } from './readWorkbook.ts';

/** The cells of each line of a text file or of a workbook's first sheet, blank ones too. Throws for any other file. */
export async function readSpreadsheet(file: Blob): Promise<string[][]> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  return isWorkbook(bytes) ? readWorkbook(bytes) : readTextLines(bytes);
}
