/*
 * Builds the demo's expenses, their categories and the recurring items that charge for some of
 * them. Small helpers fill in what the rows have in common, and each row then states what makes it
 * a case of its own. Rows point at each other by id: parts at the expense that was split,
 * recurring items at the expense that they pass on or spread over months. Tests rely on these ids
 * and amounts.
 */
import type { ExpenseKind } from '#core/records/expense.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId, projectId } from '../../demoIds.ts';
import { BLANK_EXPENSE } from './blankExpense.ts';
import type { ExpenseRecords, ExpenseRow } from './expenseRecords.ts';

export function demoExpenses(days: Days): ExpenseRecords {
  // Spreads the blank row first and more last, so a case can override whatever the helper sets.
  // daysAgo counts backwards: 12 becomes days.day(-12).
  const expense = (
    id: number,
    daysAgo: number,
    amount: number,
    kind: ExpenseKind | null,
    notes: string | null,
    more: Partial<ExpenseRow> = {},
  ): ExpenseRow => ({
    ...BLANK_EXPENSE,
    id,
    company_id: AGENCY,
    report_at: days.day(-daysAgo),
    notes,
    expense: amount,
    kind,
    ...more,
  });
  // The category given here is the one from QuickBooks. It leaves category_id alone, which points
  // at our own categories and is set apart, as on expense 1.
  const imported = (id: string, vendor: string, bank_description: string, quickbooks_category: string | null) => ({
    quickbooks_expense_id: id,
    vendor,
    bank_description,
    quickbooks_category,
  });
  // Project and client go together, so that a row can't name the one and forget the other.
  const trailFinder = { project_id: projectId(1), client_id: clientId(1) };
  const shopCare = { project_id: projectId(2), client_id: clientId(2) };

  // The parts of a split have to add up to the whole: 240 + 120 = 360 for expense 8. The map tiles
  // cost 1200 for a year, which recurring item 2 passes on at 100 a month. Item 1 charges 90 for
  // hosting that costs 58.
  return {
    expenses: [
      expense(1, 12, 612, 'overhead', 'Design tool seats, one year', {
        ...imported('QB-5101', 'Pencil & Grid', 'PENCIL AND GRID SUBSCR 0142', 'Software'),
        category_id: 1,
      }),
      expense(2, 26, 480, 'labor', 'Drawings for the trail signs', {
        ...imported('QB-5088', 'Reedmace Illustration', 'ACH REEDMACE ILLUSTRATION', 'Subcontractors'),
        ...trailFinder,
      }),
      expense(3, 33, 260, 'resale', 'Typeface licence for the trail signs', trailFinder),
      // Billed in full.
      expense(4, 80, 148.5, 'pass_through', 'Printed map samples for the hut wardens', {
        ...imported('QB-5052', 'Bayberry Print Room', 'BAYBERRY PRINT ROOM 0431', 'Printing'),
        ...trailFinder,
      }),
      expense(5, 20, 3000, 'owner_draw', 'Owner draw'),
      expense(6, 19, 2500, 'transfer', 'To the tax savings account'),
      // Nobody has said yet what kind it is.
      expense(7, 5, 64.2, null, 'Lunch with Tern Coffee', {
        ...imported('QB-5120', 'The Slipway', 'THE SLIPWAY CAFE 0093', 'Meals'),
      }),
      // Split between a client and ourselves.
      expense(8, 40, 360, 'overhead', 'Web hosting, one year', {
        ...imported('QB-5067', 'Saltline Hosting', 'SALTLINE HOSTING ANNUAL', 'Hosting'),
      }),
      expense(9, 40, 240, 'resale', 'Web hosting, one year', { parent_expense_id: 8, ...shopCare }),
      expense(10, 40, 120, 'overhead', 'Web hosting, one year', { parent_expense_id: 8, project_id: projectId(4) }),
      // Came without a category.
      expense(11, 3, 37.85, 'overhead', null, {
        ...imported('QB-5124', 'Pier Street Supplies', 'PIER STREET SUPPLIES 1180', null),
      }),
      expense(12, 15, 58, 'resale', 'Shop hosting, this month', { vendor: 'Saltline Hosting', ...shopCare }),
      // Each invoice of the trail finder pays back a part.
      expense(13, 88, 1200, 'resale', 'Map tiles licence, one year', {
        ...imported('QB-4996', 'Contourbase', 'CONTOURBASE TILES 12M', 'Software'),
        ...trailFinder,
      }),
      expense(14, 9, 86, 'overhead', 'Train to the harbour shoot', { category_id: 2 }),
    ],
    deletedExpenses: [],
    expenseRules: [],
    expenseCategories: [
      { id: 1, company_id: AGENCY, name: 'Tools' },
      { id: 2, company_id: AGENCY, name: 'Travel' },
    ],
    recurringItems: [
      recurring(1, 2, 'Shop hosting', 90, days.inMonth(-3, 1), { linked_expense_id: 12 }),
      recurring(2, 1, 'Map tiles, monthly share', 100, days.inMonth(-2, 1), { amortizes_expense_id: 13 }),
      recurring(3, 1, 'Uptime watch for the trail finder', 45, days.inMonth(-3, 1)),
    ],
  };
}

/**
 * Both links are null unless expenses, which is spread last, sets one of them. first_month keeps
 * the year and month of madeOn: 2026-05-01 becomes 2026-05.
 */
function recurring(id: number, project: number, description: string, cost: number, madeOn: string, expenses = {}) {
  return {
    id,
    project_id: projectId(project),
    description,
    cost,
    amortizes_expense_id: null,
    linked_expense_id: null,
    is_active: true,
    first_month: madeOn.slice(0, 7),
    ...expenses,
  };
}
