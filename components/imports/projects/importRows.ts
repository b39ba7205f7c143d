/*
 * Turns the table of a project file into rows for review, then checks, counts and converts them
 * for sending. `readRows` comes first and applies the column mapping; the other functions work on
 * the cells as they stand in the review. Clients are looked up by trimmed, case-sensitive name, in
 * the kind of map that `clientsByName` builds.
 */
import type { Table } from '#core/lib/readTable.ts';
import type { Client } from '#core/records/client.ts';
import type { ImportedProject } from '#core/services/projects.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import { type ColumnMapping, SKIP_COLUMN } from '../mapper/columnMapping.ts';
import { rateError } from '../review/rateError.ts';
import { wrongRowsFinder } from '../review/wrongRows.ts';
import { EXAMPLE, PROJECT_COLUMN_NAMES, type ProjectColumn } from './projectCsv.ts';

/** A row of the file by what it says of the project and its client. */
export type ProjectCells = Readonly<Record<ProjectColumn, string>>;

type ClientMatch =
  | { readonly kind: 'empty' }
  | { readonly kind: 'existing'; readonly client: Client }
  | { readonly kind: 'new'; readonly name: string };

interface FileRows {
  /** With their places in the file, from 1. */
  readonly rows: readonly { readonly id: number; readonly read: ProjectCells }[];
  /** Examples and comments. */
  readonly skipped: number;
}

/**
 * Gives every field an empty string to start from, so that `.trim()` also works on fields that no
 * column is mapped to.
 */
const BLANK = Object.fromEntries(PROJECT_COLUMN_NAMES.map((name) => [name, ''])) as ProjectCells;

/** The rows that are left to be looked over. */
export function readRows(table: Table, mapping: ColumnMapping): FileRows {
  // Keeps the position of each mapped column. If three columns are mapped to `client`, nothing and
  // `project`, this gives positions 0 and 2.
  const used = table.columns.flatMap(({ key }, at) => {
    const field = mapping[key] ?? SKIP_COLUMN;
    return field === SKIP_COLUMN ? [] : [{ at, field }];
  });
  // Ids are given before any row is dropped, so they don't depend on the mapping, and
  // `beginReview` can find corrections by them again. If the second of three rows is a comment,
  // ids 1 and 3 remain. Cells that a short row lacks become empty.
  const all = table.rows.map((cells, at) => {
    const read: Record<string, string> = { ...BLANK };
    for (const { at, field } of used) read[field] = cells[at]?.trim() ?? '';
    return { id: at + 1, read: read as ProjectCells };
  });
  // Blank rows are dropped only after this, so they don't count as skipped: of five rows with one
  // comment and one blank, three stay and `skipped` is 1.
  const meant = all.filter(({ read }) => !isSkipped(read.client));
  return {
    rows: meant.filter(({ read }) => Object.values(read).some(Boolean)),
    skipped: all.length - meant.length,
  };
}

/**
 * The start of the cell decides, in upper or lower case: `example — delete` has the first seven
 * letters of `EXAMPLE` and is skipped.
 */
const isSkipped = (client: string) =>
  client.startsWith('#') || client.slice(0, EXAMPLE.length).toUpperCase() === EXAMPLE;

/** Clients by their names; of several with one name, the first. */
export const clientsByName = memoizeByList(
  (clients: readonly Client[]): ReadonlyMap<string, Client> =>
    new Map(clients.toReversed().map((client) => [client.name.trim(), client])),
);

/**
 * Trims the cell because the keys of the map are trimmed. With `Acme` known, ` Acme ` is existing,
 * while `acme` is new.
 */
export function matchImportClient(cell: string, clients: ReadonlyMap<string, Client>): ClientMatch {
  const name = cell.trim();
  if (name === '') return { kind: 'empty' };
  const client = clients.get(name);
  return client ? { kind: 'existing', client } : { kind: 'new', name };
}

/**
 * Fields without an error are left out, so a valid row gives an empty object. Blank rates pass.
 */
export function validateImportRow(row: ProjectCells): Partial<Record<ProjectColumn, string>> {
  const errors = {
    client: row.client.trim() === '' ? 'Required' : undefined,
    client_rate: rateError(row.client_rate),
    project_rate: rateError(row.project_rate),
  };
  return Object.fromEntries(Object.entries(errors).filter(([, text]) => text));
}

const findWrong = wrongRowsFinder(validateImportRow);

/** How it stands with all rows. */
export function summarize(rows: readonly { readonly data: ProjectCells }[], clients: ReadonlyMap<string, Client>) {
  // Each name counts once, and empty ones not at all. For Acme, Acme and Beta with only Acme
  // known, `matched` and `created` are both 1.
  const names = new Set(rows.map(({ data }) => data.client.trim()).filter(Boolean));
  const matched = [...names].filter((name) => clients.has(name)).length;
  return { matched, created: names.size - matched, wrong: findWrong(rows) };
}

/** A row as it is sent. */
export function toImportedProject(row: ProjectCells, clients: ReadonlyMap<string, Client>): ImportedProject {
  // Only an existing client gives an id; a new one is sent with null and its trimmed name. A blank
  // project takes the text of the client cell as its name.
  const match = matchImportClient(row.client, clients);
  return {
    client_id: match.kind === 'existing' ? match.client.id : null,
    client_name: match.kind === 'new' ? match.name : row.client,
    client_color: row.client_color,
    client_url: row.client_url,
    client_email: row.client_email,
    client_phone: row.client_phone,
    client_representative: row.client_representative,
    client_address1: row.client_address1,
    client_address2: row.client_address2,
    client_city: row.client_city,
    client_state: row.client_state,
    client_zip: row.client_zip,
    client_rate: row.client_rate,
    client_tax_id: row.client_tax_id,
    project_name: row.project.trim() ? row.project : row.client,
    project_acronym: row.project_acronym,
    project_url: row.project_url,
    project_rate: row.project_rate,
  };
}
