/*
 * Answers owners who classify expenses, take over QuickBooks categories, save rules for vendors or
 * delete expenses. Rows are looked up among those that expensesIn gives, so an expense that was
 * split is refused and its parts are changed instead. Rows are found and sent fields are read
 * before anything is changed, because reading a category may already add one to the records.
 * Assigned fields go through changeExpense, while accepted categories are set directly on the row.
 */
import type { Expense, ExpenseKind } from '#core/records/expense.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { oneOf, orNone, readFields, text } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { findProject } from '../projects/projects.ts';
import { changeExpense } from './changeExpense.ts';
import { categoryNamed, categoryOf, companyCategories } from './expenseCategories.ts';
import { expenseRecord } from './expenseRecord.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { classificationOf, saveRule } from './expenseRules.ts';
import { expensesIn } from './expensesIn.ts';
import { ALWAYS } from './moneyPeriod.ts';
import { removeExpense } from './removeExpense.ts';

/** How owners sort expenses: one by one, several at once, and by rules. */
export const expenseChanges: Routes = {
  'GET expense-categories': {
    for: 'owners',
    answer: (call) => ({ categories: companyCategories(call) }),
  },

  'PATCH expenses/<id>': {
    for: 'owners',
    answer(call) {
      const row = listedExpense(call);
      // Notes are read before the classification, whose last step may make a category. Fields that
      // were not sent are left out, so the row keeps them.
      const fields = { ...readFields({ notes: text }, call.sent), ...readClassification(call) };
      return { expense: expenseRecord(changeExpense(row, fields, call.records), call.records) };
    },
  },

  'DELETE expenses/<id>': {
    for: 'owners',
    answer(call) {
      removeExpense(listedExpense(call), call.records);
      return {};
    },
  },

  'POST expenses/<id>/accept-category': {
    for: 'owners',
    answer(call) {
      const row = listedExpense(call);
      // This has to come before categoryNamed, which makes a category for a name it doesn't find.
      if (!row.quickbooks_category) throw new Refusal(422, 'QuickBooks has no category for this expense.');
      const category = categoryNamed(row.quickbooks_category, call);
      change(call.records.expenses, row, { category_id: category.id });
      return { category };
    },
  },

  'POST expenses/<id>/save-as-rule': {
    for: 'owners',
    answer(call) {
      const expense = listedExpense(call);
      const { vendor } = expense;
      // Rules are kept by vendor, at most one for each in a company, so without a vendor there is
      // nothing to keep it under.
      if (!vendor) throw new Refusal(422, 'This expense has no vendor.');
      const classification = classificationOf(expense, call.records);
      if (!classification) throw new Refusal(422, 'This expense is not classified yet.');
      return { applied_to: saveRule({ vendor, ...classification }, call) };
    },
  },

  'POST expenses/bulk-assign': {
    for: 'owners',
    needs: ['ids'],
    answer(call) {
      const rows = namedExpenses(call);
      // Read once for all rows, so a "new:" category is made once and shared. It comes after
      // namedExpenses, so that missing expenses are refused before one is made.
      const fields = readClassification(call);
      for (const row of rows) changeExpense(row, fields, call.records);
      return { updated: rows.length };
    },
  },

  'POST expenses/bulk-accept-category': {
    for: 'owners',
    needs: ['ids'],
    answer(call) {
      const rows = namedExpenses(call);
      // Keyed by id, so a category that several expenses share is answered once, in the order it
      // first came up.
      const categories = new Map<number, ReturnType<typeof categoryNamed>>();
      for (const row of rows) {
        if (!row.quickbooks_category) continue;
        const category = categoryNamed(row.quickbooks_category, call);
        categories.set(category.id, category);
        change(call.records.expenses, row, { category_id: category.id });
      }
      const skipped = rows.filter((row) => !row.quickbooks_category).length;
      return { updated: rows.length - skipped, skipped, categories: [...categories.values()] };
    },
  },
};

/**
 * The satisfies check rejects a word that is not an ExpenseKind, but it doesn't notice a kind
 * missing from this list, which readClassification would then refuse.
 */
const KINDS = [
  'overhead',
  'labor',
  'resale',
  'pass_through',
  'owner_draw',
  'transfer',
] as const satisfies ExpenseKind[];

/** An empty value takes away what the expense had. */
export function readClassification(
  call: Call,
): Partial<Pick<Expense, 'kind' | 'project_id' | 'client_id' | 'category_id'>> {
  // The id is compared as sent, without conversion, and only among the clients that visibleClients
  // gives for this call.
  const ownClient = (id: unknown) =>
    found(
      visibleClients(call).find((client) => client.id === id),
      'Client',
    ).id;
  const readers = {
    kind: orNone(oneOf<ExpenseKind>(...KINDS)),
    project_id: orNone((id) => findProject(id, call).id),
    client_id: orNone(ownClient),
  };
  const fields = readFields(readers, call.sent);
  // Last: it may make one, which a refusal would leave behind.
  return { ...fields, ...readFields({ category_id: orNone((value) => categoryOf(value, call)) }, call.sent) };
}

/** One that the list has: what was split is changed by its parts. */
const listedExpense = (call: Call): ExpenseRow =>
  found(
    expensesIn(ALWAYS, call).find(({ id }) => id === Number(call.path.id)),
    'Expense',
  );

/** All that are named, or none. */
function namedExpenses(call: Call): readonly ExpenseRow[] {
  // Takes a single id or a list, as text or numbers. The set drops duplicates, which the count
  // below depends on: ['7', '7'] is one id and matches one row.
  const ids = new Set([call.sent.ids].flat().map(Number));
  if (ids.size === 0) throw invalid({ ids: ['Choose some expenses.'] });
  const rows = expensesIn(ALWAYS, call).filter(({ id }) => ids.has(id));
  // Fewer rows than ids means that some id is not listed. With [7, 8], where 8 was split, one row
  // is found for two ids, and 7 is left unchanged too.
  if (rows.length < ids.size) {
    const which = ids.size === 1 ? 'This expense' : 'One of these expenses';
    throw new Refusal(404, `${which} was split or deleted meanwhile.`);
  }
  return rows;
}
