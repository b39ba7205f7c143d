import type { FieldSource, ParsedRow, SourceColumn } from '#core/records/import.ts';
import { autoMatchColumns, type ColumnMapping, SKIP_COLUMN } from '../mapper/columnMapping.ts';

export interface ImportColumn extends SourceColumn {
  /** The server has made it of something else than a column of the file. */
  readonly isDerived: boolean;
  /** The field that the server has filled from it. */
  readonly parserTarget: string | undefined;
}

/** What the server has made by itself, then the columns of the file. */
export function buildImportColumns(
  columns: readonly SourceColumn[],
  fieldMap: readonly FieldSource[],
): readonly ImportColumn[] {
  const targets = new Map(
    fieldMap
      .filter(({ source }) => source)
      .map(({ source, target }) => [normalize(source), target] as const)
      .toReversed(), // the first entry for a name holds
  );
  const ofFile = columns.map(({ key, label, sample }, at) => {
    // Of several columns with one name, the server has read the first.
    const isFirst = columns.findIndex((other) => normalize(other.label) === normalize(label)) === at;
    const parserTarget = isFirst ? targets.get(normalize(label)) : undefined;
    return { key, label: label || key, sample: sample ?? '', isDerived: false, parserTarget };
  });
  const names = new Set(columns.map(({ label }) => normalize(label)));
  const derived = fieldMap
    .filter(({ source }) => !names.has(normalize(source)))
    .map(({ source, target, sample }) => ({
      key: `@derived:${target}`,
      label: source,
      sample: sample ?? '',
      isDerived: true,
      parserTarget: target,
    }));
  return [...derived, ...ofFile];
}

const normalize = (name: string) => name.trim().toLowerCase();

/** What the server has recognised, then what the names of the other columns say, if their cells are there. */
export function initialImportMapping(
  columns: readonly ImportColumn[],
  fields: readonly string[],
  hasRawCells: boolean,
): ColumnMapping {
  const free = new Set(fields);
  const known = new Map<string, string>();
  for (const { key, parserTarget } of columns) {
    if (parserTarget !== undefined && free.delete(parserTarget)) known.set(key, parserTarget);
  }
  const others = columns.filter(({ key }) => !known.has(key));
  const guessed = hasRawCells ? autoMatchColumns(others, [...free]) : {};
  return Object.fromEntries(columns.map(({ key }) => [key, known.get(key) ?? guessed[key] ?? SKIP_COLUMN]));
}

/** Fills the fields of the rows as the columns were paired with them. */
export function applyImportMapping(
  rows: readonly ParsedRow[],
  columns: readonly ImportColumn[],
  autoMapping: ColumnMapping,
  mapping: ColumnMapping,
): readonly ParsedRow[] {
  const touched = new Set(
    columns.flatMap(({ key, parserTarget }) => [parserTarget, autoMapping[key], mapping[key]]).filter(Boolean),
  );
  const filled = columns.filter(({ key }) => mapping[key]);
  return rows.map((row) => {
    const { _raw: cells, ...fields } = row;
    const kept = Object.entries(fields).filter(([field]) => !touched.has(field));
    const taken = filled.map((column): [string, unknown] => {
      const field = mapping[column.key]!;
      const isParsed = column.isDerived || field === column.parserTarget;
      return [field, (isParsed ? row[column.parserTarget!] : cells?.[column.key]) ?? null];
    });
    return Object.fromEntries([...kept, ...taken]);
  });
}

/** Whom the file names, each address once, as it was first written. */
export function collectAssigneeEmails(rows: readonly ParsedRow[]): readonly { readonly email: string }[] {
  const found = new Map<string, string>();
  for (const { assignees, _assignees } of rows) {
    const people: unknown = assignees ?? _assignees;
    for (const person of Array.isArray(people) ? (people as readonly unknown[]) : []) {
      const email = typeof person === 'string' ? person : (person as { readonly email?: unknown } | null)?.email;
      if (typeof email !== 'string' || !email.includes('@')) continue;
      const key = normalize(email);
      if (!found.has(key)) found.set(key, email.trim());
    }
  }
  return [...found.values()].map((email) => ({ email }));
}
