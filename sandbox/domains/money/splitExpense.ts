/*
 * Splits an expense into parts and guards against billing it twice. The parts are read and the
 * billing is checked first, and only then do records change, so a refused split leaves them as
 * they were. The whole stays among the expenses, and its parts point to it by parent_expense_id.
 * Parts needn't add up to the whole: driftWarning only words the difference.
 */
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import { type Call, found, invalid, Refusal } from '../../call.ts';
import { dollars, line, readFields } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { chargedMonths } from '../invoices/chargedMonths.ts';
import { chargingItems } from '../invoices/chargingItems.ts';
import { companyRecurring } from '../invoices/recurringItems.ts';
import { findProject } from '../projects/projects.ts';
import { billingOfExpense } from './billingOfExpense.ts';
import { dropWaitingLines, isWritten } from './dropWaitingLines.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { nextExpenseId } from './nextExpenseId.ts';

type Part = Pick<ExpenseRow, 'expense' | 'invoice_amount' | 'project_id' | 'client_id' | 'notes'>;

/** Puts several expenses in the place of one, each with its own project. */
export function splitExpense(expense: ExpenseRow, call: Call): ExpenseRow[] {
  const { records, sent } = call;
  // Nothing sent gives no parts, and a single object counts as a list of one, so both fail the
  // check for two.
  const parts = [sent.splits ?? []].flat().map((part) => readPart(part, expense, call));
  if (parts.length < 2) throw invalid({ splits: ['Split an expense into two parts or more.'] });
  refuseBilled(expense, call);

  // A line that was taken off its invoice waited as the whole; from now on the parts wait.
  dropWaitingLines(expense, records);

  // The whole's charge must not be copied: with 120 on the whole, two parts that name no charge
  // would otherwise carry 120 each.
  const { invoice_amount: _charge, ...same } = expense;
  // Taken once, before the parts are added: if it gives 41, three parts get 41, 42 and 43.
  const first = nextExpenseId(records);
  const children = parts.map((part, place) => ({
    ...same,
    ...part,
    id: first + place,
    quickbooks_expense_id: null,
    parent_expense_id: expense.id,
  }));
  records.expenses.push(...children);
  return children;
}

function readPart(sent: unknown, parent: ExpenseRow, call: Call): Part {
  const fields = (sent ?? {}) as Readonly<Record<string, unknown>>;
  const {
    expense = 0,
    invoice_amount,
    notes,
  } = readFields({ expense: dollars, invoice_amount: dollars, notes: line }, fields);
  if (expense === 0) throw invalid({ splits: ['Each part needs an amount above 0.'] });
  const project = fields.project_id ? findProject(fields.project_id, call) : undefined;
  const isIts = ({ id }: { readonly id: string }) => id === fields.client_id;
  // A client that was sent wins over the project's, and must be among those visible to the caller.
  const client_id = fields.client_id ? found(visibleClients(call).find(isIts), 'Client').id : project?.client_id;
  // Both ids are set even when null, since they overwrite the copied fields: a part without a
  // project doesn't inherit the whole's. A charge of 0 is left out like a missing one.
  return {
    expense,
    ...(invoice_amount && { invoice_amount }),
    project_id: project?.id ?? null,
    client_id: client_id ?? null,
    notes: notes ?? parent.notes,
  };
}

/** Clients would pay twice: for the whole, and for its parts. */
function refuseBilled(expense: ExpenseRow, call: Call): void {
  const { billed, waiting } = billingOfExpense(expense, call.records);
  if (billed.length > 0) {
    throw new Refusal(409, `This expense is on invoice ${billed[0]!.invoice_id}. Take it off there to split it.`);
  }
  // Other waiting lines don't block the split; they are left to dropWaitingLines.
  const written = waiting.find(isWritten);
  if (written) {
    throw new Refusal(
      409,
      `“${written.description}” bills this expense and waits on /invoiceable. Delete it there first.`,
    );
  }
  const charging = chargingItems(call.records).get(expense.id);
  if (!charging) return;
  if (companyRecurring(call).includes(charging)) {
    throw new Refusal(
      409,
      `The recurring item “${charging.description}” bills this expense. Delete it on /invoiceable first.`,
    );
  }
  // An item that is no longer among the company's recurring ones blocks the split only if it is
  // linked to this very expense and has charged for at least one month.
  if (charging.linked_expense_id === expense.id && chargedMonths(charging.id, call.records).length > 0) {
    throw new Refusal(409, `The recurring item “${charging.description}” has charged for this expense already.`);
  }
}

/** Says that parts don't add up to the whole. */
export function driftWarning(expense: ExpenseRow, parts: readonly ExpenseRow[]): string | undefined {
  // Rounded, so that float dust doesn't count as drift. Three parts of 33.33 for an expense of 100
  // give -0.01, told as $0.01 less.
  const drift = roundToCents(addAmounts(parts.map((part) => part.expense)) - expense.expense);
  if (drift === 0) return undefined;
  return `They come to $${Math.abs(drift).toFixed(2)} ${drift > 0 ? 'more' : 'less'} than the expense.`;
}
