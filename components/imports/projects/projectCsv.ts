/** What a file of projects may say of each project and its client. */
export const PROJECT_CSV_COLUMNS = [
  { name: 'client' },
  { name: 'client_color', help: 'Hex color, e.g. #9F60DE.' },
  { name: 'client_url' },
  { name: 'client_email' },
  { name: 'client_phone' },
  { name: 'client_representative', help: 'Billing contact name shown on invoices.' },
  { name: 'client_address1', help: 'Address fields are shown on invoices.' },
  { name: 'client_address2' },
  { name: 'client_city' },
  { name: 'client_state' },
  { name: 'client_zip' },
  {
    name: 'client_rate',
    help: "Default hourly rate for the client. Creates a client contract that applies to all of the client's projects.",
  },
  { name: 'client_tax_id', help: 'Tax / VAT ID — shown on invoices for compliance.' },
  { name: 'project', help: 'Defaults to the client name if blank.' },
  {
    name: 'project_acronym',
    help: 'Short code shown in email subjects (task notifications), the chat drawer, and other compact lists.',
  },
  { name: 'project_url' },
  {
    name: 'project_rate',
    help: 'Hourly rate for this project. Overrides client_rate — no need to set both on the same row.',
  },
] as const satisfies readonly { readonly name: string; readonly help?: string }[];

/**
 * A union of the literal names, which `as const` keeps from widening to `string`. A column added
 * to the list must therefore get a value in `EXAMPLE_ROW` too, or that no longer compiles.
 */
export type ProjectColumn = (typeof PROJECT_CSV_COLUMNS)[number]['name'];

/**
 * This order is that of the template's columns and of the review table. The first name matters
 * most there, as the table keeps its first column in view while scrolling sideways.
 */
export const PROJECT_COLUMN_NAMES: readonly ProjectColumn[] = PROJECT_CSV_COLUMNS.map(({ name }) => name);

/** Such a row only shows how to fill in the others. */
export const EXAMPLE = 'EXAMPLE';

/**
 * The client cell must begin with `EXAMPLE`: by that `readRows` knows the row and skips it when it
 * is left in the file and the column is mapped to `client`.
 */
const EXAMPLE_ROW: Readonly<Record<ProjectColumn, string>> = {
  client: `${EXAMPLE} — delete this row before importing (it's skipped either way)`,
  client_color: '#9F60DE',
  client_url: 'https://acme.example.com',
  client_email: 'billing@acme.example.com',
  client_phone: '555-0100',
  client_representative: 'Jane Smith',
  client_address1: '123 Main St',
  client_address2: '',
  client_city: 'Springfield',
  client_state: 'IL',
  client_zip: '62701',
  client_rate: '80',
  client_tax_id: '12-3456789',
  project: 'Acme Website',
  project_acronym: 'ACME-WEB',
  project_url: 'https://acme.example.com',
  project_rate: '100',
};

/**
 * Quotes a value only if it holds a comma, a quote or a line break, and doubles the quotes inside:
 * `5" pipe` becomes `"5"" pipe"`, while `80` stays bare. An unquoted comma would split the cell
 * and shift those after it.
 */
const quoted = (value: string) => (/[",\n]/.test(value) ? `"${value.replaceAll('"', '""')}"` : value);

/** A file to fill in. */
export const PROJECT_CSV_TEMPLATE = [
  PROJECT_COLUMN_NAMES.join(','),
  PROJECT_COLUMN_NAMES.map((name) => quoted(EXAMPLE_ROW[name])).join(','),
  '',
].join('\n');
