import { type Call, invalid, Refusal } from '../../call.ts';

type Row = Readonly<Record<string, unknown>>;

/** The rows of an import, each with the record that QuickBooks has under its id. The same record counts once. */
export function sentRows<Booked>(
  { sent }: Pick<Call, 'sent'>,
  booked: readonly Booked[],
  idOf: (row: Row | Booked) => string,
): (readonly [row: Row, booked: Booked])[] {
  const { rows } = sent;
  const isRow = (row: unknown): row is Row => typeof row === 'object' && row !== null;
  if (!Array.isArray(rows) || !rows.every(isRow)) throw invalid({ rows: ['The rows are missing.'] });
  const byId = new Map(booked.map((record) => [idOf(record), record]));
  const unique = new Map((rows as readonly Row[]).map((row) => [idOf(row), row]));
  return Array.from(unique, ([id, row]) => {
    const record = byId.get(id);
    if (!record) throw new Refusal(409, `QuickBooks has no ${id} any more. ${AGAIN}`);
    return [row, record];
  });
}

const AGAIN = 'Open the import again.';

/** The same for rows that come back with all that the preview gave. Others may show what is no longer so. */
export function previewedRows<Booked extends { readonly version: number }>(
  call: Pick<Call, 'sent'>,
  booked: readonly Booked[],
  idOf: (row: Row | Booked) => string,
): Booked[] {
  return sentRows(call, booked, idOf).map(([row, record]) => {
    if (row.version !== record.version) throw new Refusal(409, `QuickBooks has changed ${idOf(record)}. ${AGAIN}`);
    return record;
  });
}
