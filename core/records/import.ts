import { list, maybe, needed, neededText, record, text } from './record.ts';

/** A column of an uploaded file. */
export interface SourceColumn {
  /** Names it among the columns of its list: two may have the same label. */
  readonly key: string;
  readonly label: string;
  /** One of its values. */
  readonly sample?: string | null | undefined;
}

const sourceColumn = record<SourceColumn>({ key: neededText, label: '', sample: text });

/** A tool whose exports can be read. */
export interface ImportSource {
  readonly id: string | number;
  readonly display_name: string;
  /** "csv", "xlsx" or another word; none for a source of several. */
  readonly export_format?: string | null;
}

export const importSource = record<ImportSource>({ id: needed, display_name: '', export_format: text });

/** Which field the server has filled from which column. */
export interface FieldSource {
  /** The column's label, or another name of what the field was made of. */
  readonly source: string;
  readonly target: string;
  readonly sample?: string | null;
}

const fieldSource = record<FieldSource>({ source: '', target: neededText, sample: text });

/** A project or a task as it was read from a file: its fields by their ids. */
export interface ParsedRow {
  readonly [field: string]: unknown;
  /** The file's cells, by the keys of its columns. */
  readonly _raw?: Readonly<Record<string, unknown>> | null;
  /** The place of its line, where the same lines came as projects and as tasks. */
  readonly line?: number | null;
}

const parsedRow = record<ParsedRow>({});

/** What the server has read from a file; nothing of it is stored yet. */
export interface ImportPreview {
  readonly display_name: string;
  readonly rows: readonly ParsedRow[];
  readonly tasks: readonly ParsedRow[];
  readonly source_columns: readonly SourceColumn[];
  readonly field_map: readonly FieldSource[];
  readonly task_field_map: readonly FieldSource[];
  /** What it has to say about the file. */
  readonly diagnostics: readonly string[];
}

export const importPreview = {
  display_name: '',
  rows: maybe(list(parsedRow)),
  tasks: maybe(list(parsedRow)),
  source_columns: maybe(list(sourceColumn)),
  field_map: maybe(list(fieldSource)),
  task_field_map: maybe(list(fieldSource)),
  diagnostics: maybe(list(neededText)),
};
