import type { FieldSource, ImportPreview, ParsedRow } from '#core/records/import.ts';
import { type ColumnMapping, findDuplicateTargets } from '../mapper/columnMapping.ts';
import { applyImportMapping, buildImportColumns, type ImportColumn, initialImportMapping } from './importColumns.ts';
import type { FieldList } from './importFields.ts';

/** The projects or the tasks of a file, with what fills their fields. */
export interface MappedRows {
  /** As the server has read them. */
  readonly read: readonly ParsedRow[];
  readonly fields: FieldList;
  readonly columns: readonly ImportColumn[];
  readonly autoMapping: ColumnMapping;
  readonly mapping: ColumnMapping;
  readonly lockedKeys: ReadonlySet<string>;
}

export function startMapping(
  { rows, tasks, source_columns }: ImportPreview,
  read: readonly ParsedRow[],
  fieldMap: readonly FieldSource[],
  fields: FieldList,
): MappedRows {
  const columns = buildImportColumns(source_columns, fieldMap);
  const hasRawCells = [...rows, ...tasks].some((row) => row._raw);
  const mapping = initialImportMapping(columns, fields.ids, hasRawCells);
  const locked = hasRawCells ? [] : columns.filter(({ isDerived }) => !isDerived);
  return { read, fields, columns, autoMapping: mapping, mapping, lockedKeys: new Set(locked.map(({ key }) => key)) };
}

/** What the rows need and no column fills, as people read it. */
function missingFields({ read, mapping, fields: { required, labels } }: MappedRows): readonly string[] {
  const filled = new Set(Object.values(mapping));
  return read.length === 0 ? [] : required.filter((field) => !filled.has(field)).map((field) => labels[field]!);
}

/** Why the columns can't be left as they are paired; empty when they can. */
export function mappingFault(tables: readonly MappedRows[]): string {
  const missing = tables.flatMap(missingFields);
  if (missing.length > 0) return `Map a column to ${missing.map((label) => `“${label}”`).join(' and ')} first`;
  return tables.some(({ mapping }) => findDuplicateTargets(mapping).size > 0) ? 'Use each field only once' : '';
}

export const mapRows = ({ read, columns, autoMapping, mapping }: MappedRows) =>
  applyImportMapping(read, columns, autoMapping, mapping);
