import type { ExpenseKind } from '#core/records/expense.ts';
import type { Days } from '../../daysFrom.ts';
import type { Records } from '../../records.ts';
import { BLANK_EXPENSE } from './blankExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { expensesIn } from './expensesIn.ts';
import { ALWAYS } from './moneyPeriod.ts';
import { nextExpenseId } from './nextExpenseId.ts';

/** Over so many days until today they are spread. */
const DAYS = 730;

/** Who was paid, what QuickBooks calls it, about how many dollars it was, and what it is where somebody has said so. */
const VENDORS: readonly (readonly [vendor: string, category: string | null, dollars: number, kind: ExpenseKind])[] = [
  ['Saltline Hosting', 'Hosting', 48, 'resale'],
  ['Pencil & Grid', 'Software', 36, 'overhead'],
  ['The Slipway', 'Meals', 22, 'overhead'],
  ['Reedmace Illustration', 'Subcontractors', 420, 'labor'],
  ['Bayberry Print Room', 'Printing', 140, 'pass_through'],
  ['Harbour Rail', 'Travel', 31, 'overhead'],
  ['Pier Street Supplies', null, 17, 'overhead'],
  ['Lantern Pictures', 'Supplies', 60, 'resale'],
  ['Tidewater Insurance', 'Insurance', 210, 'overhead'],
  ['Quay Parking', 'Travel', 6, 'overhead'],
  ['Northgate Savings', null, 400, 'transfer'],
  ['Gannet Couriers', 'Postage', 19, 'pass_through'],
  ['Old Chandlery Rent', 'Rent', 950, 'overhead'],
];
const NOTES = ['Second licence', 'For the spring campaign', 'Workshop with the client', 'Monthly plan'];

/** Adds expenses as QuickBooks brings them, the oldest first, until the first company has so many. Few are sorted. */
export function addImportedExpenses(records: Records, count: number, days: Days): void {
  const { company_id } = records.expenses[0]!;
  const missing = count - expensesIn(ALWAYS, { records, me: { company_id } }).length;
  const first = nextExpenseId(records);
  const added = Array.from({ length: Math.max(0, missing) }, (_, index): ExpenseRow => {
    const [vendor, quickbooks_category, dollars, kind] = VENDORS[(index * 5) % VENDORS.length]!;
    return {
      ...BLANK_EXPENSE,
      id: first + index,
      company_id,
      report_at: days.day(Math.floor(((index + 1) * DAYS) / missing) - DAYS),
      expense: dollars + ((index * 37) % 400) / 100 + (index % 7) * 3,
      vendor,
      bank_description: `${vendor.toUpperCase()} ${1000 + ((index * 173) % 9000)}`,
      quickbooks_category,
      quickbooks_expense_id: `QB-${200_000 + first + index}`,
      notes: index % 6 === 1 ? NOTES[index % NOTES.length]! : null,
      kind: index % 9 === 4 ? kind : null,
    };
  });
  records.expenses = [...records.expenses, ...added];
}
