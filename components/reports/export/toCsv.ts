import type { ExportedRecord } from './exportRecords.ts';

/** Records as a CSV file that spreadsheets open as it is. */
export function toCsv(records: readonly ExportedRecord[]): Blob {
  const names = Object.keys(records[0] ?? {});
  const rows = [names, ...records.map((record) => names.map((name) => record[name]))];
  const text = rows.map((row) => `${row.map(toField).join(',')}\r\n`).join('');
  return new Blob(['\uFEFF', text], { type: 'text/csv;charset=utf8' });
}

function toField(value: ExportedRecord[string]): string {
  if (typeof value === 'number') return String(value);
  const text = String(value === undefined ? '' : value);
  return `"${isFormula(text) ? "'" : ''}${text.replaceAll('"', '""')}"`;
}

/** Whether spreadsheets would calculate with a text. Amounts below zero stay as they are. */
const isFormula = (text: string) => /^[=+@\t\r]|^-(?!\$?[\d.,]+( |$))/.test(text);
