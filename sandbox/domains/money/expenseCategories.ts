import type { ExpenseCategory } from '#core/records/expense.ts';
import type { Call } from '../../call.ts';
import { nextId } from '../../rows.ts';
import { line, Unreadable } from '../../sentFields.ts';

type Reader = Pick<Call, 'records' | 'me'>;

const NEW = 'new:';

/** Those of the company's own, by name. */
export function companyCategories({ records, me }: Reader): ExpenseCategory[] {
  return records.expenseCategories
    .filter(({ company_id }) => company_id === me.company_id)
    .map(({ id, name }) => ({ id, name }))
    .sort((a, b) => a.name.localeCompare(b.name));
}

/** The category of a name, in capitals or not. It is made where there is none. */
export function categoryNamed(name: string, call: Reader): ExpenseCategory {
  const known = companyCategories(call).find((row) => row.name.toLowerCase() === name.toLowerCase());
  if (known) return known;
  const { records, me } = call;
  const made = { id: nextId(records.expenseCategories), name };
  records.expenseCategories = [...records.expenseCategories, { ...made, company_id: me.company_id }];
  return made;
}

/** Reads the id of a category, or "new:" and a name. */
export function categoryOf(value: unknown, call: Reader): ExpenseCategory['id'] {
  const sent = String(value);
  if (sent.startsWith(NEW)) {
    const name = line(sent.slice(NEW.length));
    if (!name) throw new Unreadable('A category needs a name.');
    return categoryNamed(name, call).id;
  }
  const known = companyCategories(call).find(({ id }) => id === Number(sent));
  if (!known) throw new Unreadable('This category is gone.');
  return known.id;
}
