/*
 * Answers owners who want to bill an expense to clients, see what was billed of it, or split it.
 * Each route starts from companyExpense, which refuses an expense that was already split, so the
 * work goes on with its parts. The candidates that invoicesForExpense finds are what the first
 * route offers and also what the second accepts. Both read the sent amount and description through
 * readPortion, so a preview and the billing itself start from the same portion.
 */
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import type { CandidateInvoice, ExpenseAmortization } from '#core/records/expense.ts';
import type { InvoiceRowId } from '#core/records/invoice.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { dollars, line, orNone, readFields } from '../../sentFields.ts';
import { chargingItems } from '../invoices/chargingItems.ts';
import { clientOf, companyInvoices } from '../invoices/invoiceRecord.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import { companyRecurring } from '../invoices/recurringItems.ts';
import { unlocked } from '../invoices/unlocked.ts';
import { billExpense, linesToBill } from './billExpense.ts';
import { billedAmount, billingOfExpense } from './billingOfExpense.ts';
import { companyExpense, expenseRecord } from './expenseRecord.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { invoicesForExpense } from './invoicesForExpense.ts';
import { lineOfExpense } from './lineOfExpense.ts';
import { driftWarning, splitExpense } from './splitExpense.ts';

/** What clients are billed of expenses, and how one is split. */
export const expenseBilling: Routes = {
  // With one of the invoices, also the lines that the client would read there.
  'GET expenses/<id>/candidate-invoices': {
    for: 'owners',
    answer(call) {
      const expense = companyExpense(call.path.id, call);
      const { invoices, diagnostic } = invoicesForExpense(expense, call);
      // With no invoice sent, Number(undefined) is NaN, which equals no id. Then chosen and lines
      // stay undefined, and readPortion doesn't run, so a bad amount is not refused here.
      const chosen = invoices.find(({ id }) => id === Number(call.sent.invoice));
      return {
        description: billingOfExpense(expense, call.records).unclaimed > 0 ? lineOfExpense(expense) : undefined,
        lines: chosen && linesToBill(expense, chosen, readPortion(expense, call), call),
        recurring_item: chargingItems(call.records).get(expense.id)?.description,
        invoices: invoices.map((row): CandidateInvoice => {
          const { id, invoice_id, date, status } = row;
          return { id, invoice_id, date, status, total: invoiceAmount(row) };
        }),
        diagnostic,
      };
    },
  },

  // All that is left, unless an amount is sent.
  'POST expenses/<id>/add-to-invoice/<invoiceRowId>': {
    for: 'owners',
    answer(call) {
      const expense = companyExpense(call.path.id, call);
      const portion = readPortion(expense, call);
      const rowId = Number(call.path.invoiceRowId) as InvoiceRowId;
      const invoice = unlocked(
        found(
          companyInvoices(call).find(({ id }) => id === rowId),
          'Invoice',
        ),
      );
      const { invoices, diagnostic } = invoicesForExpense(expense, call);
      // This compares row objects, not ids. It relies on companyInvoices, unlocked and
      // invoicesForExpense handing on the same row; a copy made in one of them would turn every
      // invoice down.
      if (!invoices.includes(invoice)) {
        throw new Refusal(
          409,
          diagnostic ?? `Invoice ${invoice.invoice_id} can't take this expense. Pick another one.`,
        );
      }
      return { amount_added: billExpense(expense, invoice, portion, call) };
    },
  },

  'GET expenses/<id>/amortization': {
    for: 'owners',
    answer(call): ExpenseAmortization {
      const { records } = call;
      const row = companyExpense(call.path.id, call);
      // Both forms are needed: the record carries the derived amounts, while billingOfExpense
      // below works on the stored row.
      const expense = expenseRecord(row, records);
      const { amortized_amount, remaining_amount, fully_amortized } = expense;
      const projects = new Map(records.projects.map(({ id, name }) => [id, name]));
      // The sort works on the new array that map makes, so the billed items keep their order.
      // Dates are compared as text.
      return {
        expense,
        amortized_amount,
        remaining_amount,
        fully_amortized,
        line_items: billingOfExpense(row, records)
          .billed.map((item) => billedPart(item, call))
          .sort((a, b) => a.invoice_date.localeCompare(b.invoice_date)),
        recurring_items: companyRecurring(call)
          .filter(({ is_active, amortizes_expense_id }) => is_active && amortizes_expense_id === row.id)
          .map(({ id, project_id, description, cost }) => {
            return { id, project_name: projects.get(project_id) ?? null, description, cost };
          }),
      };
    },
  },

  'POST expenses/<id>/split': {
    for: 'owners',
    answer(call) {
      const expense = companyExpense(call.path.id, call);
      const parts = splitExpense(expense, call);
      return {
        children: parts.map((row) => expenseRecord(row, call.records)),
        drift_warning: driftWarning(expense, parts),
      };
    },
  },
};

function readPortion(expense: ExpenseRow, { sent }: Call) {
  const { amount = null, description } = readFields({ amount: orNone(dollars), description: line }, sent);
  // Only 0 is refused here. A null amount must pass, as it stands for all that is left; a check
  // like !amount would refuse that too.
  if (amount === 0) throw invalid({ amount: ['Enter an amount above 0.'] });
  // An absent description falls back to the expense's own line, but ?? keeps an empty string.
  return { part: amount, description: description ?? lineOfExpense(expense) };
}

function billedPart(
  item: InvoiceItemRow,
  { records }: Pick<Call, 'records'>,
): ExpenseAmortization['line_items'][number] {
  // Items name their invoice by invoice_id, not by the row's id. The ! holds for billed items,
  // which are on an invoice; one still waiting for an invoice would fail at invoice.date.
  const invoice = records.invoices.find(({ invoice_id }) => invoice_id === item.invoice_id)!;
  return {
    item_id: item.id,
    invoice_date: invoice.date,
    invoice_number: invoice.invoice_id,
    client_name: clientOf(invoice, records)?.name ?? null,
    invoice_status: invoice.status,
    amount: billedAmount(item),
  };
}
