import type { Call } from '../../call.ts';
import { change } from '../../rows.ts';
import { connectedBooks } from './connectedBooks.ts';

/** Remembers what came from QuickBooks, so that it doesn't come back by itself once somebody has deleted it. */
export function noteImported(ids: readonly string[], call: Call): void {
  const books = connectedBooks(call);
  change(call.records.quickbooks, books, { imported: [...new Set([...books.imported, ...ids])] });
}
