/*
 * Pads the expenses of the first QuickBooks company with made-up charges, so that lists and
 * imports have many rows to work on. The rows follow from their index alone, with no randomness,
 * so the same start gives the same charges. They go into the books and not among the company's own
 * expenses.
 */
import type { Days } from '../../daysFrom.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { BookedExpense } from './bookRecords.ts';

/** Over so many days they are spread. */
const DAYS = 365;

const VENDORS: readonly (readonly [vendor: string | null, note: string, category: string | null])[] = [
  ['Pencil & Grid', 'PENCIL AND GRID SUBSCR', 'Software'],
  ['Saltline Hosting', 'SALTLINE HOSTING', 'Hosting'],
  ['The Slipway', 'THE SLIPWAY CAFE', 'Meals'],
  ['Pier Street Supplies', 'PIER STREET SUPPLIES', 'Office supplies'],
  ['Bayberry Print Room', 'BAYBERRY PRINT ROOM', 'Printing'],
  [null, 'PARKING HARBOR GARAGE', null],
  ['Coastline Rail', 'COASTLINE RAIL TICKET', 'Travel'],
];

/** Adds charges to the first company's QuickBooks until so many have come together there: most wait to be imported. */
export function addCharges(records: Records, count: number, days: Days): void {
  const books = records.quickbooks[0]!;
  const missing = count - books.expenses.length;
  if (missing <= 0) return;
  // Dates run backwards from today: with 730 missing, two charges share each day. Amounts go from
  // 3.50 (index 0) and 16.87 (index 1) up to 243.49 at most. Ids count on from the current length,
  // so a later call doesn't repeat them while no expense is removed.
  const added = Array.from({ length: missing }, (_, index): BookedExpense => {
    const [vendor, note, category] = VENDORS[index % VENDORS.length]!;
    return {
      qb_id: `QB-${10_000 + books.expenses.length + index}`,
      date: days.day(-Math.floor((index * DAYS) / missing)),
      vendor,
      note: `${note} ${1000 + index}`,
      amount: (350 + ((index * 1337) % 24_000)) / 100,
      category,
      source_account: 'Studio card',
      doc_number: null,
      version: 1,
    };
  });
  change(records.quickbooks, books, { expenses: [...books.expenses, ...added] });
}
