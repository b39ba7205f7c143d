/*
 * Puts the money side of the demo together from its parts and returns it as one flat set of lists.
 * The parts are spread into a single object, so no two may use the same list name: the later one
 * would win.
 */
import { type AccountingRecords, demoAccounting } from './demoAccounting.ts';
import { type ContractRecords, demoContracts } from './demoContracts.ts';
import type { DemoDays } from '../../demoDays.ts';
import { demoExpenses, type ExpenseRecords } from './demoExpenses.ts';
import { demoInvoices, type InvoiceRecords } from './demoInvoices.ts';
import { demoPayments, type PaymentRecords } from './demoPayments.ts';
import type { PeopleRecords } from '../accounts/demoPeople.ts';
import type { TaskRecords } from '../tasks/demoTasks.ts';
import { demoTimers, type TimerRecords } from '../time/demoTimers.ts';

export type MoneyRecords = TimerRecords &
  ContractRecords &
  InvoiceRecords &
  PaymentRecords &
  ExpenseRecords &
  AccountingRecords;

/** The time that the agency's people tracked for their tasks, and the money that follows from it. */
export function demoMoney(days: DemoDays, people: PeopleRecords, tasks: TaskRecords): MoneyRecords {
  // Made before the rest because demoTimers needs the invoices, and kept so that the result holds
  // the very same ones.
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
