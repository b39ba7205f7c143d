/*
 * Merges the demo lists for tracked time, contracts, invoices, payments, expenses and accounting
 * into one object, whose type is the intersection of theirs. People and tasks come from the
 * caller, because the timers are built from them.
 */
import { type AccountingRecords, demoAccounting } from './accounting.ts';
import { type ContractRecords, demoContracts } from './contracts.ts';
import type { DemoDays } from './days.ts';
import { demoExpenses, type ExpenseRecords } from './expenses.ts';
import { demoInvoices, type InvoiceRecords } from './invoices.ts';
import { demoPayments, type PaymentRecords } from './payments.ts';
import type { PeopleRecords } from './people.ts';
import type { TaskRecords } from './tasks.ts';
import { demoTimers, type TimerRecords } from './timers.ts';

export type MoneyRecords = TimerRecords &
  ContractRecords &
  InvoiceRecords &
  PaymentRecords &
  ExpenseRecords &
  AccountingRecords;

/** The time that the agency's people tracked for their tasks, and the money that follows from it. */
export function demoMoney(days: DemoDays, people: PeopleRecords, tasks: TaskRecords): MoneyRecords {
  // Made before the timers, which copy invoice numbers and dates from it.
  const invoices = demoInvoices(days);
  return {
    ...demoTimers(days, { ...people, ...tasks, ...invoices }),
    ...demoContracts(days),
    ...invoices,
    ...demoPayments(days),
    ...demoExpenses(days),
    ...demoAccounting(days),
  };
}
