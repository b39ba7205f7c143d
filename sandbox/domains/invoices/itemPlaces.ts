import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import type { Call } from '../../call.ts';
import type { ExpenseRow } from '../money/expenseRecords.ts';
import { invoiceOf } from '../time/fixedTime.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

type Placed = Pick<InvoiceItemRow, 'project_id' | 'expense_id'> & Partial<InvoiceItemRow>;

export interface Place {
  readonly project_id: string | null;
  /** The project's client. Without one, it is who was billed for the item, else who pays for its expense. */
  readonly client_id: string | null;
}

/** Gives what tells where an item belongs. Who asks for many makes one of it for all. */
export function itemPlaces(reader: Pick<Call, 'records' | 'me'>): (item: Placed) => Place {
  const { projects, expenses } = reader.records;
  const clients = new Map<string | null, string | null>(projects.map((row) => [row.id, row.client_id]));
  const expensesById = new Map<number | null, ExpenseRow>(expenses.map((row) => [row.id, row]));

  // Until an invoice bills it, an item is where its expense is, which may have been moved since an earlier one did.
  const projectToBill = ({ project_id, recurring_item_id }: Placed, expense: ExpenseRow) => {
    // A recurring item always has a project, and so have its charges.
    const isForOther =
      !recurring_item_id && expense.client_id !== null && clients.get(project_id) !== expense.client_id;
    return expense.project_id ?? (isForOther ? null : project_id);
  };

  return (item) => {
    const invoice = invoiceOf({ invoice_id: item.invoice_id ?? null }, reader);
    const expense = expensesById.get(item.expense_id);
    const project_id = expense && !invoice ? projectToBill(item, expense) : item.project_id;
    const payer = clients.get(project_id) ?? invoice?.client_id;
    return { project_id, client_id: payer ?? (expense ? clientOfExpense(expense, projects) : null) };
  };
}
