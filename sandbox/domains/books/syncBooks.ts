import type { SyncPhase } from '#core/records/accounting.ts';
import { type Call, Refusal } from '../../call.ts';
import { syncCustomers } from './importCustomers.ts';
import { syncExpenses } from './importExpenses.ts';
import { syncInvoices } from './importInvoices.ts';
import { syncPayments } from './importPayments.ts';

/** Takes in all that is new in QuickBooks, each kind after those that it needs. One that fails doesn't stop the others. */
export function syncBooks(call: Call) {
  return {
    customers: attempt(syncCustomers, call),
    invoices: attempt(syncInvoices, call),
    payments: attempt(syncPayments, call),
    expenses: attempt(syncExpenses, call),
  };
}

function attempt(phase: (call: Call) => SyncPhase, call: Call): SyncPhase {
  try {
    return phase(call);
  } catch (error) {
    if (error instanceof Refusal) return { error: error.message };
    throw error;
  }
}
