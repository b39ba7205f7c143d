/*
 * Searches five kinds of QuickBooks transactions and says in a sentence where a match is and how
 * to get it here. Rows are narrowed by date first, then by amount and vendor; the counts come from
 * the first step and the matches from the second. The verdict then checks matches against the
 * company's expenses.
 */
import { foldText } from '#core/lib/foldText.ts';
import type { TransactionSearch } from '#core/records/accounting.ts';
import { daysBetween } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { amount, day, dollars, line, orNone, readFields } from '../../sentFields.ts';
import type { BookedExpense } from './bookRecords.ts';
import { connectedBooks } from './connectedBooks.ts';
import { notHere } from './importExpenses.ts';

/** Looks in all of the company's QuickBooks for money that went out: some days around a date, to the cent. */
export function findTransactions(call: Call): {
  readonly verdict: string;
  readonly results: Readonly<Record<string, TransactionSearch>>;
} {
  const { expenses, billPayments, otherTransactions } = connectedBooks(call);
  const { Check, Bill, JournalEntry } = otherTransactions;
  const fields = readFields({ date: day, days: amount, amount: orNone(dollars), vendor: line }, call.sent);
  const { date, days, amount: sum = null, vendor } = fields;
  // Without a date every row is near. Zero days means that day alone, and three is used when none
  // are sent.
  const isNear = (row: BookedExpense) => !date || Math.abs(daysBetween(row.date, date)) <= (days ?? 3);
  // An amount or vendor that was not sent excludes nothing. A row without a vendor fails any
  // vendor search, even if its note has the name.
  const isMatch = (row: BookedExpense) =>
    (sum === null || row.amount === sum) && (!vendor || foldText(row.vendor ?? '').includes(foldText(vendor)));

  const lists = Object.entries({ Purchase: expenses, BillPayment: billPayments, Check, Bill, JournalEntry });
  const near = lists.map(([entity, rows]) => [entity, rows.filter(isNear)] as const);
  const found = near.flatMap(([entity, rows]) => rows.filter(isMatch).map((row) => ({ entity, row })));
  // Each kind stays in the results without a match too, so that the count shows how much was
  // looked through.
  const results = near.map(([entity, rows]) => {
    const matches = rows.filter(isMatch).map(({ qb_id, date: booked, amount: spent, vendor: from, ...row }) => {
      const { source_account, doc_number } = row;
      return { qb_id, date: booked, amount: spent, vendor: from, source_account, doc_number };
    });
    return [entity, { scanned: rows.length, matches }];
  });
  return { verdict: verdictOn(found, call), results: Object.fromEntries(results) };
}

/** Whether it was found, and what brings it here. */
function verdictOn(found: readonly { readonly entity: string; readonly row: BookedExpense }[], call: Call): string {
  const [first] = found;
  if (!first) return 'QuickBooks has nothing like it. See whether it waits there under Banking → For Review.';
  const isOne = found.length === 1;
  const start = isOne ? `Found it as a ${first.entity}.` : `Found ${found.length} that match.`;
  const importable = found.filter(({ entity }) => entity === 'Purchase' || entity === 'BillPayment');
  // The first match that is missing here decides the advice, even if others were imported. If
  // B-208 and L-31 match and B-208 is not here, the advice is to switch the import to BillPayment.
  const waiting = importable.find(({ row }) => notHere([row], call).length > 0);
  if (waiting) {
    const { entity, row } = waiting;
    // The import shows charges at first, and of the last months alone.
    const step = entity === 'Purchase' ? `Let the import include ${row.date}` : `Switch the import to ${entity}`;
    return `${start} ${step} to ${isOne ? 'bring it in' : 'bring in what is missing'}.`;
  }
  if (importable.length > 0) return `${start} ${isOne ? 'It is' : 'They are'} among the expenses already.`;
  return `${start} The import doesn't bring that kind: add the expense yourself.`;
}
