import { parseRecord } from '#core/lib/parseRecord.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { UserData } from '#core/records/person.ts';
import { isStoredFor } from '#core/session/session.ts';
import { EXPENSE_KINDS } from '../expenseKinds.ts';
import { type ExpenseFilters, USUAL_FILTERS } from './expenseFilters.ts';

const KEY = 'expenses:filters';

/** Where only some texts are a choice. */
const CHOICES: Readonly<Partial<Record<keyof ExpenseFilters, readonly string[]>>> = {
  statusFilter: ['unattached', 'attached', 'all'],
  sourceFilter: ['all', 'imported', 'manual'],
  kindFilter: ['all', 'none', ...EXPENSE_KINDS.map(({ value }) => value)],
  sortBy: ['date', 'amount', 'description'],
};

/** The filters of the last visit. What is missing, or no choice, is as usual. */
export function readFilters(): ExpenseFilters {
  const stored: Partial<Record<keyof ExpenseFilters, unknown>> = parseRecord(readStored(KEY) ?? '') ?? {};
  const names = Object.keys(USUAL_FILTERS) as (keyof ExpenseFilters)[];
  const kept = names.flatMap((name) => {
    const value = stored[name];
    return typeof value === 'string' && (CHOICES[name]?.includes(value) ?? true) ? [[name, value]] : [];
  });
  return { ...USUAL_FILTERS, ...(Object.fromEntries(kept) as Partial<ExpenseFilters>) };
}

/** A page that still shows another person or company than the browser does by now keeps nothing. */
export function storeFilters(filters: ExpenseFilters, session: UserData | undefined): void {
  if (session && isStoredFor(session)) writeStored(KEY, JSON.stringify(filters));
}
