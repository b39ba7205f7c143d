import { parseRecord } from '#core/lib/parseRecord.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { UserData } from '#core/records/person.ts';
import { isStoredFor } from '#core/session/session.ts';
import type { InvoiceListFilters } from './invoiceFilters.ts';
import type { TotalsByYear } from './statusTotals.ts';

/** The sums of the last visit stand beside the filters, under a name that no filter has. */
const TOTALS = 'years';

const storedAs = (name: string) => `invoiceFilter_${name}`;

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** A filter of the last visit, as an address would say it. */
export function readStoredFilter(name: keyof InvoiceListFilters): string | undefined {
  const text = readStored(storedAs(name));
  const value = text === null ? null : parse(text);
  return value === null ? undefined : String(value);
}

export function readStoredTotals(): TotalsByYear | undefined {
  return parseRecord<TotalsByYear>(readStored(storedAs(TOTALS)) ?? '') as TotalsByYear | undefined;
}

/**
 * Keeps what the page shows for the next visit. A page that still shows another person or company than the browser does by
 * now keeps nothing.
 */
export function storeFilters(
  filters: InvoiceListFilters,
  totals: TotalsByYear | undefined,
  session: UserData | undefined,
): void {
  if (!session || !isStoredFor(session)) return;
  for (const [name, value] of Object.entries({ ...filters, ...(totals && { [TOTALS]: totals }) })) {
    writeStored(storedAs(name), JSON.stringify(value));
  }
}
