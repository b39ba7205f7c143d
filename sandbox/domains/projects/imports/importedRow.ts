/*
 * Checks the rows sent for an import of projects and gives them back with typed fields. READERS
 * holds one reader for each field, and a reader that can't take a value throws Unreadable with the
 * rest of a sentence. readImportedRows puts the row and the field before it and stops at the first
 * failure, so a caller gets either all rows or none.
 */
import { type Call, invalid } from '../../../call.ts';
import { LONGEST_NAME } from '../../../refuseLongTexts.ts';
import { amount, isEmpty, line, orNone, Unreadable, webAddress } from '../../../sentFields.ts';

const shortText = (longest: number) => (value: unknown) => {
  const text = line(value);
  if (text && text.length > longest) throw new Unreadable(`is longer than ${longest} characters`);
  return text;
};
const shortLine = shortText(255);
const name = shortText(LONGEST_NAME);

/**
 * Whatever amount throws gets one wording, so '$80' in the second row ends as "Row 2: project_rate
 * must be a number of 0 or more. Nothing was imported."
 */
function rate(value: unknown): number | null {
  try {
    return amount(typeof value === 'string' ? value.trim() : value);
  } catch {
    throw new Unreadable('must be a number of 0 or more');
  }
}

const link = orNone((value) => {
  if (String(value).length > 2000) throw new Unreadable('is too long');
  try {
    return webAddress(value);
  } catch {
    throw new Unreadable('is no web address');
  }
});

/**
 * The keys are both the names looked up in a sent row and those of ImportedRow, so a new field
 * needs an entry here only.
 */
const READERS = {
  client_id: shortLine,
  client_name: name,
  client_color: shortLine,
  client_url: link,
  client_email: shortLine,
  client_phone: shortLine,
  client_representative: shortLine,
  client_address1: shortLine,
  client_address2: shortLine,
  client_city: shortLine,
  client_state: shortLine,
  client_zip: shortLine,
  client_tax_id: shortLine,
  client_rate: rate,
  project_name: name,
  project_acronym: shortLine,
  project_url: link,
  project_rate: rate,
  /** How the file of another tool calls the project: its tasks go by that. */
  source_name: line,
};

export type ImportedRow = { readonly [Field in keyof typeof READERS]: ReturnType<(typeof READERS)[Field]> };

/** The rows of an import. One that can't be taken refuses all, with its place and the reason. */
export function readImportedRows({ sent, me }: Pick<Call, 'sent' | 'me'>): ImportedRow[] {
  if (!Array.isArray(sent.rows) || sent.rows.length === 0) throw invalid({ rows: ['There is nothing to import.'] });
  return sent.rows.map((row: Readonly<Record<string, unknown>> | null, at) => {
    const refuse = (reason: string) => invalid({ rows: [`Row ${at + 1}: ${reason}. Nothing was imported.`] });
    // Goes by READERS, not by the row: unknown fields are dropped, and a missing field or a null
    // row reaches the readers as undefined.
    const fields = Object.entries(READERS).map(([field, read]) => {
      try {
        return [field, read(row?.[field])];
      } catch (error) {
        if (error instanceof Unreadable) throw refuse(`${field} ${error.message}`);
        throw error;
      }
    });
    const read = Object.fromEntries(fields) as ImportedRow;
    if (!read.client_name && !read.client_id) throw refuse('the client is missing');
    if (!read.project_name) throw refuse('the project needs a name');
    // Checked after reading, so a malformed rate is reported as such before the role matters.
    const hasRates = !isEmpty(read.client_rate) || !isEmpty(read.project_rate);
    if (hasRates && me.user_role !== 'admin') throw refuse('only owners set rates, so leave those columns out');
    return read;
  });
}
