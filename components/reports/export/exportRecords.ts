import { saveFile } from '#core/api/saveFile.ts';
import { now } from '#core/lib/time.ts';
import { toCsv } from './toCsv.ts';
import { toSpreadsheet } from './toSpreadsheet.ts';

/** By column name, the same columns in each. */
export type ExportedRecord = Readonly<Record<string, string | number | null | undefined>>;

const FORMATS = {
  xls: { write: toSpreadsheet, ending: 'xlsx' },
  csv: { write: toCsv, ending: 'csv' },
} as const;

export type ExportFormat = keyof typeof FORMATS;

/** Saves records as a file named after the report and the moment: "dailyreport20260805143000.csv". */
export async function exportRecords(
  records: readonly ExportedRecord[],
  format: ExportFormat,
  report: string,
): Promise<void> {
  const { write, ending } = FORMATS[format];
  saveFile(await write(records), `${report}${now().format('YYYYMMDDHHmmss')}.${ending}`);
}
