import Papa from 'papaparse';
import type { SourceColumn } from '../records/import.ts';
import { decodeText } from './decodeText.ts';
import { MOST_COLUMNS } from './readWorkbook.ts';

/** What a file of comma-separated values holds. */
export interface Table {
  /** A column's key is its place, from "0". */
  readonly columns: readonly SourceColumn[];
  /** The cells as they stand there; a short row lacks the last ones. */
  readonly rows: readonly (readonly string[])[];
}

const DELIMITERS = [',', ';', '\t'];
const SAMPLE_LENGTH = 40;
/** Whoever forgets the line of names must not get a page full of text in its place. */
const LONGEST_NAME = 200;

/** Reads a table whose first line names its columns. Throws for a file that can't be read. */
export async function readTable(file: Blob): Promise<Table> {
  const lines = readTextLines(new Uint8Array(await file.arrayBuffer()));
  return toTable(lines.filter((line) => line.length > 1 || line[0]));
}

/** The cells of each line, blank ones too. */
export function readTextLines(bytes: Uint8Array): string[][] {
  const content = decodeText(bytes);
  const text = content.replace(/^sep=.\r?\n/, ''); // some files tell spreadsheets what parts their cells
  if (text.includes('\0')) throw new Error('This is no text file.');
  const { data, errors } = Papa.parse<string[]>(text, { delimiter: findDelimiter(text) });
  const broken = errors.find(({ type }) => type === 'Quotes'); // the rest of the file would be one cell
  if (broken) throw new Error(`${broken.message} (row ${(broken.row ?? 0) + 1})`);
  return data.map((line) => line.slice(0, MOST_COLUMNS));
}

/** A table of its lines, the first of which names the columns. */
export function toTable([names = [], ...rows]: readonly (readonly string[])[]): Table {
  return { columns: columnsOf(names, rows), rows };
}

/** The one that stands most often in the first line, outside quotes. */
function findDelimiter(text: string): string {
  const start = text.search(/[^\r\n]/);
  const [line = ''] = text.slice(Math.max(start, 0)).match(/^(?:"[^"]*"|[^"\r\n])*/) ?? [];
  const names = line.replace(/"[^"]*"/g, '');
  const count = (delimiter: string) => names.split(delimiter).length;
  return DELIMITERS.toSorted((one, other) => count(other) - count(one))[0]!;
}

/** Columns without a name count where they hold something. */
function columnsOf(names: readonly string[], rows: Table['rows']): SourceColumn[] {
  const samples: string[] = [];
  for (const row of rows) {
    for (const [at, cell] of row.entries()) samples[at] ||= cell.trim().slice(0, SAMPLE_LENGTH);
  }
  const columns = Array.from({ length: Math.max(names.length, samples.length) }, (_, at) => ({
    key: String(at),
    label: (names[at] ?? '').trim().slice(0, LONGEST_NAME),
    sample: samples[at] || undefined,
  }));
  return columns.slice(0, columns.findLastIndex(({ label, sample }) => label || sample) + 1);
}
