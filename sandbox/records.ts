import type { Mail } from './call.ts';
import type { InvitationRecords } from './domains/accounts/invitationRecords.ts';
import type { PeopleRecords } from './domains/accounts/peopleRecords.ts';
import type { BookRecords } from './domains/books/bookRecords.ts';
import type { ChatRecords } from './domains/chat/chatRecords.ts';
import type { ChangelogRecords } from './domains/company/changelogRecords.ts';
import type { ClientRecords } from './domains/company/clientRecords.ts';
import type { CompanyRecords } from './domains/company/companyRecords.ts';
import type { SetupRecords } from './domains/company/setupRecords.ts';
import type { ContractRecords } from './domains/contracts/contractRecords.ts';
import type { FinanceRecords } from './domains/finances/financeRecords.ts';
import type { InvoiceRecords } from './domains/invoices/invoiceRecords.ts';
import type { PaymentRecords } from './domains/invoices/paymentRecords.ts';
import type { LeadRecords } from './domains/leads/leadRecords.ts';
import type { ExpenseRecords } from './domains/money/expenseRecords.ts';
import type { OperatorRecords } from './domains/operator/operatorRecords.ts';
import type { PayRecords } from './domains/pay/payRecords.ts';
import type { PlanningRecords } from './domains/planning/planningRecords.ts';
import type { ProjectRecords } from './domains/projects/projectRecords.ts';
import type { SettingsRecords } from './domains/settings/settingsRecords.ts';
import type { TaskHistoryRecords } from './domains/tasks/taskHistoryRecords.ts';
import type { TaskRecords } from './domains/tasks/taskRecords.ts';
import type { TimerRecords } from './domains/time/timerRecords.ts';
import type { VaultRecords } from './domains/vault/vaultRecords.ts';

/** All that the server knows: plain data in lists, each fact once. What follows from it is computed for each answer. */
export type Records = PeopleRecords &
  CompanyRecords &
  InvitationRecords &
  ClientRecords &
  ProjectRecords &
  TaskRecords &
  TaskHistoryRecords &
  PlanningRecords &
  ChatRecords &
  VaultRecords &
  LeadRecords &
  ChangelogRecords &
  SetupRecords &
  SettingsRecords &
  OperatorRecords &
  TimerRecords &
  ContractRecords &
  InvoiceRecords &
  PaymentRecords &
  PayRecords &
  ExpenseRecords &
  BookRecords &
  FinanceRecords & { mails: Mail[] };
