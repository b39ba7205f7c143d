/*
 * Builds the complete records of the demo company by merging the lists that the functions of the
 * domains make. One `Days` is made from `now` and `zone` and shared, so that dates in different
 * domains count from the same today. Invitations, people, tasks and invoices are made first,
 * because other functions take them as input. The feedback list starts empty.
 */
import { daysFrom } from './daysFrom.ts';
import { demoInvitations, demoMails } from './domains/accounts/demoInvitations.ts';
import { demoPeople } from './domains/accounts/demoPeople.ts';
import { demoBooks } from './domains/books/demoBooks.ts';
import { demoChats } from './domains/chat/demo/demoChats.ts';
import { demoChangelog } from './domains/company/demoChangelog.ts';
import { demoClients } from './domains/company/demoClients.ts';
import { demoCompanies } from './domains/company/demoCompanies.ts';
import { demoSetup } from './domains/company/demoSetup.ts';
import { demoContracts } from './domains/contracts/demoContracts.ts';
import { demoInvoices } from './domains/invoices/demoInvoices.ts';
import { demoPayments } from './domains/invoices/demoPayments.ts';
import { demoLeads } from './domains/leads/demoLeads.ts';
import { demoExpenses } from './domains/money/demoExpenses.ts';
import { demoOperator } from './domains/operator/demoOperator.ts';
import { demoPay } from './domains/pay/demoPay.ts';
import { demoPlanning } from './domains/planning/demoPlanning.ts';
import { demoProjects } from './domains/projects/demoProjects.ts';
import { demoSettings } from './domains/settings/demoSettings.ts';
import { demoTaskHistory } from './domains/tasks/demoTaskHistory.ts';
import { demoTasks } from './domains/tasks/demoTasks.ts';
import { demoTimers } from './domains/time/demoTimers.ts';
import { demoVault } from './domains/vault/demoVault.ts';
import type { Records } from './records.ts';

/** The demo company as it stands on its first day. */
export function createDemo(now: Date, zone?: string): Records {
  // Without a zone, `daysFrom` counts in UTC.
  const days = daysFrom(now, zone);
  // Kept in a variable because the mails at the end are made from the same invitations that go
  // into the records.
  const invitations = demoInvitations(days);
  const people = demoPeople(days);
  const tasks = demoTasks(days);
  const invoices = demoInvoices(days);
  // A spread replaces an earlier list of the same name instead of adding to it, so two functions
  // must not return the same key.
  return {
    ...people,
    ...demoCompanies(days),
    ...invitations,
    ...demoClients(),
    ...demoProjects(days),
    ...tasks,
    ...demoTaskHistory(days),
    ...demoPlanning(days),
    ...demoChats(days),
    ...demoVault(days),
    ...demoLeads(days),
    ...demoChangelog(days),
    ...demoSetup(days),
    ...demoSettings(days),
    ...demoOperator(days),
    ...demoTimers(days, { ...people, ...tasks, ...invoices }),
    ...demoContracts(days),
    ...invoices,
    ...demoPayments(days),
    ...demoPay(days),
    ...demoExpenses(days),
    ...demoBooks(days),
    answerFeedback: [],
    mails: demoMails(days, invitations),
  };
}
