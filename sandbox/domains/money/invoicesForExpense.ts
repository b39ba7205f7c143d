/*
 * Finds the invoices that an expense can be put on, or says why there are none. The checks go from
 * the expense to its client and on to that client's invoices, and the first that fails decides the
 * message.
 */
import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import type { Call } from '../../call.ts';
import { companyInvoices } from '../invoices/invoiceRecord.ts';
import type { InvoiceRow } from '../invoices/invoiceRecords.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { isCost } from './sums/sumCosts.ts';

/**
 * Either there are invoices and no diagnostic, or the list is empty and the diagnostic is set.
 */
interface InvoicesForExpense {
  readonly invoices: readonly InvoiceRow[];
  /** Why there is none, and what to do. */
  readonly diagnostic?: string;
}

/** The invoices that can still take an expense: those of its client, or of who pays for that client. */
export function invoicesForExpense(expense: ExpenseRow, call: Pick<Call, 'records' | 'me'>): InvoicesForExpense {
  const { clients, projects } = call.records;
  const none = (diagnostic: string) => ({ invoices: [], diagnostic });
  if (expense.expense < 0) return none('This is a refund: there is nothing to bill.');
  if (!isCost(expense)) return none("Owner draws and transfers aren't billed. Give this expense another kind first.");

  // Needed for the message only: the client decides whether the search goes on.
  const project = projects.find(({ id }) => id === expense.project_id);
  const clientId = clientOfExpense(expense, projects);
  const client = clients.find(({ id }) => id === clientId);
  if (!client && project) return none(`${project.name} has no client to bill. Pick a client's project first.`);
  if (!client) return none('This expense has no client yet. Pick its project first, then come back.');

  const payers = new Set([client.id, client.billable_client_id]);
  // An invoice for another client counts too if it is addressed to the same payer.
  const own = companyInvoices(call).filter((row) => payers.has(row.to_client_id) || row.client_id === client.id);
  const unpaid = own.filter(({ status }) => status === 'open' || status === 'sent');
  // Kept apart from the unpaid ones so that "all are locked" and "there is none" get different
  // messages.
  const invoices = unpaid.filter((row) => !row.is_locked);
  if (invoices.length > 0) return { invoices: invoices.sort((a, b) => b.date.localeCompare(a.date) || b.id - a.id) };
  if (unpaid.length === 0) return none(`${client.name} has no open invoice. Create one first, then come back.`);
  return none(`All open invoices for ${client.name} are locked. Unlock one or create another, then come back.`);
}
