import Papa from 'papaparse';

/** Spreadsheets take a file for text of another kind without it. */
const UTF8 = '\uFEFF';

/** A table as a file for a spreadsheet, which must not take a text for a formula. */
export function csvFile(fields: readonly string[], data: readonly (readonly unknown[])[]): Response {
  const content = Papa.unparse({ fields: [...fields], data: [...data] }, { escapeFormulae: true });
  return new Response(UTF8 + content, { headers: { 'content-type': 'text/csv; charset=utf-8' } });
}
