import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import { roundToCents } from '#core/lib/money.ts';
import { monthsBetween } from '#core/lib/monthsBetween.ts';
import { readDay } from '#core/lib/time.ts';
import type { ExpenseKind } from '#core/records/expense.ts';
import type { Call } from '../../call.ts';
import { companyToday } from '../contracts/contracts.ts';
import { billingOfExpense } from '../money/billingOfExpense.ts';
import type { ExpenseRow } from '../money/expenseRecords.ts';
import { expensesIn } from '../money/expensesIn.ts';
import { lineOfExpense } from '../money/lineOfExpense.ts';
import { isCost } from '../money/sums/sumCosts.ts';
import { chargedMonths } from './chargedMonths.ts';
import { chargingItems } from './chargingItems.ts';
import { waitingItems } from './companyItems.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';
import { companyRecurring } from './recurringItems.ts';
import type { BillingPeriod } from './timeToBill.ts';

/** What can stand on the next invoice beside time: for one hour, so that its amount is in whole cents. */
export interface ItemToAdd extends Pick<
  InvoiceItemRow,
  'project_id' | 'description' | 'amount' | 'date' | 'expense_id' | 'recurring_item_id' | 'month'
> {
  /** That of an item which waits already, else of the expense or recurring item. These are all below `FIRST_ITEM`. */
  readonly id: number;
}

/** Clients pay for these as such, and for what has a price of its own. The others are paid with what the work costs. */
const CHARGED: readonly (ExpenseKind | null)[] = ['resale', 'pass_through'];
const isCharged = (row: ExpenseRow) => CHARGED.includes(row.kind) || (row.invoice_amount !== undefined && isCost(row));

/**
 * What was spent for clients up to a day and is still to be billed. A recurring item that pays an expense back, or
 * charges for what it bought, does so alone.
 */
export function expensesToAdd(to: string, call: Call): ItemToAdd[] {
  const { records } = call;
  const items = waitingItems(call).filter((row) => row.recurring_item_id === null);
  const charged = chargingItems(records);
  const expenses = expensesIn({ hasDay: (day) => day <= to }, call)
    .filter((row) => clientOfExpense(row, records.projects) && isCharged(row) && !charged.has(row.id))
    .map((row) => ({ ...row, description: lineOfExpense(row), left: billingOfExpense(row, records).unclaimed }))
    .filter(({ left }) => left > 0);
  return [
    ...waitingUntil(to, items),
    ...expenses.map(({ id, project_id, description, left, report_at }) => ({
      id,
      project_id,
      description,
      amount: left,
      date: report_at.slice(0, 10),
      expense_id: id,
      recurring_item_id: null,
    })),
  ].sort((a, b) => a.date.localeCompare(b.date));
}

/** The charges of recurring items that wait, and one for each month of a period that has none yet. */
export function recurringToAdd(period: BillingPeriod, call: Call): ItemToAdd[] {
  const { records } = call;
  const items = waitingItems(call).filter((row) => row.recurring_item_id !== null);
  const months = monthsToCharge(period, companyToday(call));
  const running = companyRecurring(call)
    .filter((row) => row.is_active)
    .map((row) => ({ ...row, charged: chargedMonths(row.id, records) }));
  const left = new Map(records.expenses.map((row) => [row.id, billingOfExpense(row, records).unclaimed]));
  // Month by month, so that items which share an expense get as much of it as with an invoice for each month.
  const due = months.flatMap((month) =>
    running.flatMap(({ first_month = months.at(-1)!, charged, ...row }) =>
      first_month <= month && !charged.includes(month) ? [{ ...row, month }] : [],
    ),
  );
  return [
    ...waitingUntil(period.to, items),
    ...due.flatMap(({ id, project_id, description, cost, amortizes_expense_id: expense_id, month }) => {
      const rest = expense_id === null ? cost : (left.get(expense_id) ?? cost);
      const amount = Math.min(cost, rest);
      if (expense_id !== null) left.set(expense_id, roundToCents(rest - amount));
      const lastDay = readDay(`${month}-01`)!.endOf('month').format('YYYY-MM-DD');
      const date = lastDay < period.to ? lastDay : period.to;
      return amount > 0
        ? [{ id, project_id, description, amount, date, expense_id, recurring_item_id: id, month }]
        : [];
    }),
  ];
}

/** Without a first day it is the last one alone. Months to come are charged only by a period that lies wholly ahead. */
function monthsToCharge({ from, to }: BillingPeriod, today: string): readonly string[] {
  const last = from <= today && today < to ? today : to;
  return monthsBetween(from || last, last);
}

const waitingUntil = (to: string, items: readonly InvoiceItemRow[]): ItemToAdd[] =>
  items
    .filter((row) => row.is_billable && row.date <= to)
    .map((row) => ({ ...row, amount: roundToCents(row.amount * row.hours) }));
