import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { ExportedRecord } from './exportRecords.ts';

/** Records as an .xlsx file with one sheet. */
export async function toSpreadsheet(records: readonly ExportedRecord[]): Promise<Blob> {
  const { utils, write } = await loadOnDemand(() => import('@e965/xlsx'));
  const book = utils.book_new(utils.json_to_sheet([...records]), 'Sheet1');
  const bytes = new Uint8Array(write(book, { type: 'array', bookType: 'xlsx', compression: true }));
  return new Blob([bytes], { type: 'application/octet-stream' });
}
