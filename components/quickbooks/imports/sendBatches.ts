import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Counts } from '#core/services/quickBooksImport.ts';

/** How far an import came. */
export interface Outcome {
  readonly total: number;
  readonly created: number;
  readonly linked: number;
  /** Of the batch at which it ended early, and how many rows that one had. */
  readonly failure?: ServiceFailure;
  readonly underWay?: number;
}

export type Send<Row> = (rows: readonly Row[]) => Promise<ServiceResult<{ totals?: Counts<'created' | 'linked'> }>>;

/** Sends rows to be imported, one batch after the other, until one fails. `onTaken` hears of each that the server took. */
export async function sendBatches<Row>(
  rows: readonly Row[],
  size: number,
  send: Send<Row>,
  onTaken?: (batch: readonly Row[]) => void,
): Promise<Outcome> {
  let outcome: Outcome = { total: rows.length, created: 0, linked: 0 };
  for (let at = 0; at < rows.length; at += size) {
    const batch = rows.slice(at, at + size);
    const answer = await send(batch);
    if (!answer.success) return { ...outcome, failure: answer, underWay: batch.length };
    const { created, linked } = answer.totals ?? {};
    outcome = { ...outcome, created: outcome.created + (created ?? 0), linked: outcome.linked + (linked ?? 0) };
    onTaken?.(batch);
  }
  return outcome;
}
