import { createOnce, inThisPage, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { newestExpense } from '#core/expenses/newestExpense.ts';
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { CandidateInvoice, Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { addExpenseToInvoice, type ExpenseBillingTerms } from '#core/services/expenses.ts';
import { saveInvoiceTimer } from '#core/services/invoiceTimers.ts';
import { registerPersonalState } from '#core/session/personalState.ts';

interface Billing extends ExpenseBillingTerms {
  /** As it was before. */
  readonly expense: Expense;
  readonly invoice: Pick<CandidateInvoice, 'id' | 'invoice_id'>;
  /** Dollars; none for all that is left. */
  readonly amount: number | null;
}

interface Billed {
  readonly added: number;
  readonly invoice: Billing['invoice'];
  /** As the server has it by now. */
  readonly expense: Expense;
}

/** Tries without an answer, by their expense: whoever closes the picker may try again at the next opening. */
const tries = new Map<Expense['id'], Unanswered<Billing>>();
registerPersonalState(() => tries.clear());

/** Bills an expense once: without an answer, the expense itself tells whether it was billed. */
export function billExpenseOnce(billing: Billing) {
  const { expense } = billing;
  const unanswered = tries.get(expense.id) ?? inThisPage<Billing>();
  tries.set(expense.id, unanswered);
  const former = unanswered.now()?.expense;
  // Whoever has seen in the list that it was billed means another portion.
  if (former && (expense.amortized_amount ?? 0) > (former.amortized_amount ?? 0)) unanswered.set(undefined);
  return createOnce(send, findAsWanted, unanswered)(billing);
}

async function send(billing: Billing): Promise<ServiceResult<Billed>> {
  const { expense, invoice, amount, ...terms } = billing;
  const answer = await addExpenseToInvoice(expense.id, invoice.id, amount, terms);
  if (!answer.success) return (isUnanswered(answer) && (await findBilled(billing))) || answer;
  const added = answer.amount_added ?? amount ?? expense.remaining_amount ?? expense.expense ?? 0;
  const now = await newestExpense(expense.id);
  return { success: true, added, invoice, expense: now.success ? newest(now) : addBilled(expense, added) };
}

/** The words may have been corrected since that try: its line gets them, since they are what the question has promised. */
async function findAsWanted(tried: Billing, { description }: Billing): Promise<ServiceResult<Billed> | undefined> {
  const found = await findBilled(tried);
  if (!found?.success || !description || description === tried.description) return found;
  const saved = await saveInvoiceTimer(found.line, { invoice_notes: description });
  return saved.success ? found : saved;
}

async function findBilled({
  expense,
  invoice,
  amount,
}: Billing): Promise<ServiceResult<Billed & { readonly line: number }> | undefined> {
  const now = await newestExpense(expense.id);
  if (!now.success) return isUnanswered(now) ? now : undefined;
  const added = roundToCents((now.amortized_amount ?? 0) - (expense.amortized_amount ?? 0));
  const lines = now.line_items.filter(({ invoice_number }) => invoice_number === invoice.invoice_id);
  if (lines.length === 0 || added <= 0 || added < (amount ?? 0)) return undefined;
  const line = Math.max(...lines.map(({ item_id }) => item_id)); // the latest
  return { success: true, added: amount ?? added, invoice, expense: newest(now), line };
}

type Sums = Pick<Expense, 'amortized_amount' | 'remaining_amount' | 'fully_amortized'>;

/** The sums are sure to stand beside the expense, not in it. */
function newest({ expense, ...now }: Sums & { readonly expense: Expense }): Expense {
  const { amortized_amount, remaining_amount, fully_amortized } = now;
  return { ...expense, amortized_amount, remaining_amount, fully_amortized, is_invoiced: true };
}

function addBilled(expense: Expense, added: number): Expense {
  const left = expense.remaining_amount || (expense.expense ?? 0);
  const remaining_amount = Math.max(0, addAmounts([left, -added]));
  return {
    ...expense,
    is_invoiced: true,
    amortized_amount: addAmounts([expense.amortized_amount, added]),
    remaining_amount,
    fully_amortized: remaining_amount === 0,
  };
}
