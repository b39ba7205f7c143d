import type { FieldSource, ImportPreview, ParsedRow } from '#core/records/import.ts';
import { type ColumnMapping, findDuplicateTargets } from '../mapper/columnMapping.ts';
import { applyImportMapping, buildImportColumns, type ImportColumn, initialImportMapping } from './importColumns.ts';
import type { FieldList } from './importFields.ts';

/** The projects or the tasks of a file, with what fills their fields. */
export interface MappedRows {
  /** As the server has read them. */
  readonly read: readonly ParsedRow[];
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
  return { read, columns, autoMapping: mapping, mapping, lockedKeys: new Set(locked.map(({ key }) => key)) };
}

/** Whether the rows can be made so: nothing that they need is missing, and nothing comes from two columns. */
export function isMapped({ read, mapping }: MappedRows, { required }: FieldList): boolean {
  const fields = new Set(Object.values(mapping));
  return (
    (read.length === 0 || required.every((field) => fields.has(field))) && findDuplicateTargets(mapping).size === 0
  );
}

export const mapRows = ({ read, columns, autoMapping, mapping }: MappedRows) =>
  applyImportMapping(read, columns, autoMapping, mapping);
