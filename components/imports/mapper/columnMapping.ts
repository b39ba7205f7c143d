import type { SourceColumn } from '#core/records/import.ts';

/** The field that each column fills, by the column's key. */
export type ColumnMapping = Readonly<Record<string, string>>;

/** In place of a field: the column is not imported. */
export const SKIP_COLUMN = '';

/** "E-mail Address" becomes "emailaddress". */
export function normalizeColumnName(name: unknown): string {
  return String(name ?? '')
    .toLowerCase()
    .replace(/[^a-z0-9]/g, '');
}

/** Other names of the fields of a project and its client, normalised. */
const NAMES_BY_FIELD = {
  client: ['company', 'account', 'customer', 'clientname', 'organization', 'org'],
  project: ['projectname', 'task', 'job', 'projecttitle'],
  project_rate: ['rate', 'hourlyrate', 'price', 'projecthourlyrate'],
  client_rate: ['clienthourlyrate', 'clientdefaultrate'],
  client_email: ['email', 'emailaddress'],
  client_phone: ['phone', 'tel', 'telephone', 'phonenumber'],
  client_url: ['website', 'url', 'web', 'clientwebsite'],
  client_address1: ['address', 'street', 'address1', 'addressline1'],
  client_address2: ['address2', 'addressline2'],
  client_city: ['city', 'town'],
  client_state: ['state', 'province', 'region'],
  client_zip: ['zip', 'zipcode', 'postalcode', 'postcode'],
  client_color: ['color', 'colour'],
  client_representative: ['contact', 'representative', 'billingcontact'],
  client_tax_id: ['taxid', 'vat', 'vatid'],
  project_acronym: ['acronym', 'code', 'shortcode'],
};

/** The field that a normalised column name stands for. */
export const COLUMN_SYNONYMS: ColumnMapping = Object.fromEntries(
  Object.entries(NAMES_BY_FIELD).flatMap(([field, names]) => names.map((name) => [name, field])),
);

/** Guesses which field each column fills. The first column to fit a field gets it. */
export function autoMatchColumns(
  columns: readonly (SourceColumn | string)[],
  targetFields: readonly string[],
  synonyms: ColumnMapping = COLUMN_SYNONYMS,
): ColumnMapping {
  const free = new Map(targetFields.map((field) => [field, normalizeColumnName(field)]));
  const findField = (name: string): string | undefined => {
    if (name === '') return undefined;
    const fields = [...free];
    const same = fields.find(([, normalized]) => normalized === name)?.[0];
    if (same !== undefined) return same;
    const synonym = synonyms[name];
    if (synonym !== undefined && free.has(synonym)) return synonym;
    const similar = fields.filter(([, normalized]) => normalized.includes(name) || name.includes(normalized));
    return similar.length === 1 ? similar[0]![0] : undefined;
  };
  return Object.fromEntries(
    columns.map((column) => {
      const { key, label } = typeof column === 'string' ? { key: column, label: column } : column;
      const field = findField(normalizeColumnName(label));
      if (field !== undefined) free.delete(field);
      return [key, field ?? SKIP_COLUMN];
    }),
  );
}

/** The fields that several columns would fill. */
export function findDuplicateTargets(mapping: ColumnMapping): ReadonlySet<string> {
  const fields = Object.values(mapping).filter((field) => field !== SKIP_COLUMN);
  return new Set(fields.filter((field, at) => fields.indexOf(field) !== at));
}
