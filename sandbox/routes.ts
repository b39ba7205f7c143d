import type { Routes } from './call.ts';
import { acceptInvitations } from './domains/accounts/acceptInvitations.ts';
import { auth } from './domains/accounts/auth.ts';
import { cliLogin } from './domains/accounts/cliLogin.ts';
import { guestInvitations } from './domains/accounts/guestInvitations.ts';
import { invitations } from './domains/accounts/invitations.ts';
import { passwordReset } from './domains/accounts/passwordReset.ts';
import { people } from './domains/accounts/people.ts';
import { registration } from './domains/accounts/registration.ts';
import { booksConnection } from './domains/books/connection.ts';
import { customerImports } from './domains/books/customerImports.ts';
import { expenseImports } from './domains/books/expenseImports.ts';
import { activity } from './domains/chat/activity.ts';
import { changeMessages } from './domains/chat/changeMessages.ts';
import { directChat } from './domains/chat/directChat.ts';
import { invoiceChat } from './domains/chat/invoiceChat.ts';
import { chatLists } from './domains/chat/lists/chatLists.ts';
import { chatPins } from './domains/chat/lists/chatPins.ts';
import { chatVisibility } from './domains/chat/lists/chatVisibility.ts';
import { directChatList } from './domains/chat/lists/directChatList.ts';
import { readAll } from './domains/chat/lists/readAll.ts';
import { searchChats } from './domains/chat/lists/searchChats.ts';
import { projectChat } from './domains/chat/projectChat.ts';
import { receipts } from './domains/chat/receipts.ts';
import { taskChat } from './domains/chat/taskChat.ts';
import { timerChat } from './domains/chat/timerChat.ts';
import { translation } from './domains/chat/translation.ts';
import { bootstrap } from './domains/company/bootstrap.ts';
import { changelog } from './domains/company/changelog.ts';
import { clientBook } from './domains/company/clientBook.ts';
import { clientChanges } from './domains/company/clientChanges.ts';
import { clients } from './domains/company/clients.ts';
import { clientWorkspaces } from './domains/company/clientWorkspaces.ts';
import { companies } from './domains/company/companies.ts';
import { companyAccount } from './domains/company/companyAccount.ts';
import { companySettings } from './domains/company/companySettings.ts';
import { invoiceSettings } from './domains/company/invoiceSettings.ts';
import { memberChanges } from './domains/company/memberChanges.ts';
import { members } from './domains/company/members.ts';
import { newClient } from './domains/company/newClient.ts';
import { onboarding } from './domains/company/onboarding.ts';
import { setup } from './domains/company/setup.ts';
import { statuses } from './domains/company/statuses.ts';
import { support } from './domains/company/support.ts';
import { contractRoutes } from './domains/contracts/contractRoutes.ts';
import { milestones } from './domains/contracts/milestones.ts';
import { monthContracts } from './domains/contracts/monthContracts.ts';
import { newRates } from './domains/contracts/newRates.ts';
import { offerings } from './domains/contracts/offerings.ts';
import { financeAssistant } from './domains/finances/assistant.ts';
import { periodAnswers } from './domains/finances/periodAnswers.ts';
import { signalAnswers } from './domains/finances/signalAnswers.ts';
import { batchInvoicing } from './domains/invoices/batchInvoicing.ts';
import { clientPaymentCsv } from './domains/invoices/clientPaymentCsv.ts';
import { clientPayments } from './domains/invoices/clientPayments.ts';
import { invoiceableItems } from './domains/invoices/invoiceableItems.ts';
import { invoiceBooks } from './domains/invoices/invoiceBooks.ts';
import { invoiceChanges } from './domains/invoices/invoiceChanges.ts';
import { invoiceDelivery } from './domains/invoices/invoiceDelivery.ts';
import { invoiceDocuments } from './domains/invoices/invoiceDocuments.ts';
import { invoiceFigures } from './domains/invoices/invoiceFigures.ts';
import { invoiceList } from './domains/invoices/invoiceList.ts';
import { invoicePayments } from './domains/invoices/invoicePayments.ts';
import { invoicing } from './domains/invoices/invoicing.ts';
import { recurringItems } from './domains/invoices/recurringItems.ts';
import { sharedInvoices } from './domains/invoices/sharedInvoices.ts';
import { cadences } from './domains/leads/cadences.ts';
import { callAids } from './domains/leads/callAids.ts';
import { convertLead } from './domains/leads/convertLead.ts';
import { followUps } from './domains/leads/followUps.ts';
import { leadChanges } from './domains/leads/leadChanges.ts';
import { leadForms } from './domains/leads/leadForms.ts';
import { expenseBilling } from './domains/money/expenseBilling.ts';
import { expenseChanges } from './domains/money/expenseChanges.ts';
import { expenses } from './domains/money/expenses.ts';
import { moneyReports } from './domains/money/moneyReports.ts';
import { allAccounts } from './domains/operator/allAccounts.ts';
import { inboundMail } from './domains/operator/inboundMail.ts';
import { operatorLogs } from './domains/operator/operatorLogs.ts';
import { supportAssistant } from './domains/operator/supportAssistant.ts';
import { coinbase } from './domains/pay/coinbase.ts';
import { payableTimers } from './domains/pay/payableTimers.ts';
import { payTimers } from './domains/pay/payTimers.ts';
import { workerPayments } from './domains/pay/workerPayments.ts';
import { capturedCommitments } from './domains/planning/capturedCommitments.ts';
import { commitments } from './domains/planning/commitments.ts';
import { needsNoticing } from './domains/planning/needsNoticing.ts';
import { ownerSummary } from './domains/planning/ownerSummary.ts';
import { planner } from './domains/planning/planner.ts';
import { todayNote } from './domains/planning/todayNote.ts';
import { weekReview } from './domains/planning/weekReview.ts';
import { files } from './domains/projects/files.ts';
import { importProjects } from './domains/projects/imports/importProjects.ts';
import { importTasks } from './domains/projects/imports/importTasks.ts';
import { toolImports } from './domains/projects/imports/toolImports.ts';
import { inboundTasks } from './domains/projects/inboundTasks.ts';
import { integrations } from './domains/projects/integrations.ts';
import { linkPreviews } from './domains/projects/linkPreviews.ts';
import { projectChanges } from './domains/projects/projectChanges.ts';
import { projectCsv } from './domains/projects/projectCsv.ts';
import { projectPage } from './domains/projects/projectPage.ts';
import { projectPeople } from './domains/projects/projectPeople.ts';
import { projectRemoval } from './domains/projects/projectRemoval.ts';
import { projects } from './domains/projects/projects.ts';
import { resources } from './domains/projects/resources.ts';
import { apiTokens } from './domains/settings/apiTokens.ts';
import { calendar } from './domains/settings/calendar.ts';
import { chatPreferences } from './domains/settings/chatPreferences.ts';
import { mailConnections } from './domains/settings/mailConnections.ts';
import { notificationPreferences } from './domains/settings/notificationPreferences.ts';
import { backlog } from './domains/tasks/backlog.ts';
import { jobBoard } from './domains/tasks/jobBoard.ts';
import { newTask } from './domains/tasks/newTask.ts';
import { pullRequests } from './domains/tasks/pullRequests.ts';
import { recurrence } from './domains/tasks/recurrence.ts';
import { subtasks } from './domains/tasks/subtasks.ts';
import { taskBlockers } from './domains/tasks/taskBlockers.ts';
import { taskChanges } from './domains/tasks/taskChanges.ts';
import { taskDetails } from './domains/tasks/taskDetails.ts';
import { taskDrafts } from './domains/tasks/taskDrafts.ts';
import { taskFromChat } from './domains/tasks/taskFromChat.ts';
import { taskLeases } from './domains/tasks/taskLeases.ts';
import { taskLists } from './domains/tasks/taskLists.ts';
import { taskPeople } from './domains/tasks/taskPeople.ts';
import { taskPlanning } from './domains/tasks/taskPlanning.ts';
import { taskRemoval } from './domains/tasks/taskRemoval.ts';
import { taskSearch } from './domains/tasks/taskSearch.ts';
import { taskTags } from './domains/tasks/taskTags.ts';
import { editManyTimers } from './domains/time/editManyTimers.ts';
import { editTimers } from './domains/time/editTimers.ts';
import { importTimers } from './domains/time/importTimers.ts';
import { invoiceableTimers } from './domains/time/invoiceableTimers.ts';
import { timers } from './domains/time/timers.ts';
import { trackedTime } from './domains/time/trackedTime.ts';
import { trackTime } from './domains/time/trackTime.ts';
import { browserItems } from './domains/vault/browserItems.ts';
import { masterPassword } from './domains/vault/masterPassword.ts';
import { moveWithVault } from './domains/vault/moveWithVault.ts';
import { personalEntries } from './domains/vault/personalEntries.ts';
import { projectVaults } from './domains/vault/projectVaults.ts';
import { sharedEntries } from './domains/vault/sharedEntries.ts';
import { vaultItems } from './domains/vault/vaultItems.ts';
import { vaultRequests } from './domains/vault/vaultRequests.ts';

const domains: Routes = {
  ...auth,
  ...registration,
  ...passwordReset,
  ...acceptInvitations,
  ...invitations,
  ...guestInvitations,
  ...cliLogin,
  ...members,
  ...memberChanges,
  ...people,
  ...companies,
  ...companySettings,
  ...companyAccount,
  ...onboarding,
  ...setup,
  ...changelog,
  ...clients,
  ...newClient,
  ...clientChanges,
  ...clientBook,
  ...clientWorkspaces,
  ...mailConnections,
  ...invoiceSettings,
  ...projects,
  ...projectPage,
  ...projectChanges,
  ...projectRemoval,
  ...projectCsv,
  ...projectPeople,
  ...resources,
  ...toolImports,
  ...importProjects,
  ...importTasks,
  ...files,
  ...linkPreviews,
  ...integrations,
  ...inboundTasks,
  ...taskSearch,
  ...taskDetails,
  ...taskChanges,
  ...newTask,
  ...taskRemoval,
  ...subtasks,
  ...taskTags,
  ...taskBlockers,
  ...taskPeople,
  ...taskPlanning,
  ...taskLists,
  ...backlog,
  ...jobBoard,
  ...recurrence,
  ...pullRequests,
  ...taskDrafts,
  ...taskFromChat,
  ...taskChat,
  ...taskLeases,
  ...contractRoutes,
  ...monthContracts,
  ...milestones,
  ...newRates,
  ...offerings,
  ...payableTimers,
  ...payTimers,
  ...workerPayments,
  ...coinbase,
  ...moneyReports,
  ...expenses,
  ...expenseChanges,
  ...expenseBilling,
  ...booksConnection,
  ...customerImports,
  ...expenseImports,
  ...periodAnswers,
  ...signalAnswers,
  ...financeAssistant,
  ...leadChanges,
  ...convertLead,
  ...followUps,
  ...cadences,
  ...callAids,
  ...leadForms,
  ...invoiceDocuments,
  ...invoiceChanges,
  ...invoicing,
  ...invoiceList,
  ...invoicePayments,
  ...clientPayments,
  ...clientPaymentCsv,
  ...batchInvoicing,
  ...invoiceFigures,
  ...invoiceableItems,
  ...recurringItems,
  ...invoiceDelivery,
  ...invoiceBooks,
  ...sharedInvoices,
  ...statuses,
  ...todayNote,
  ...planner,
  ...commitments,
  ...capturedCommitments,
  ...ownerSummary,
  ...weekReview,
  ...needsNoticing,
  ...calendar,
  ...notificationPreferences,
  ...chatPreferences,
  ...apiTokens,
  ...timers,
  ...trackTime,
  ...trackedTime,
  ...editTimers,
  ...editManyTimers,
  ...importTimers,
  ...timerChat,
  ...projectChat,
  ...invoiceChat,
  ...directChat,
  ...changeMessages,
  ...receipts,
  ...translation,
  ...invoiceableTimers,
  ...activity,
  ...chatLists,
  ...searchChats,
  ...directChatList,
  ...chatPins,
  ...readAll,
  ...chatVisibility,
  ...support,
  ...supportAssistant,
  ...allAccounts,
  ...operatorLogs,
  ...inboundMail,
  ...moveWithVault,
  ...masterPassword,
  ...projectVaults,
  ...vaultRequests,
  ...vaultItems,
  ...sharedEntries,
  ...personalEntries,
  ...browserItems,
};

/** Every request that the server answers. */
export const routes: Routes = { ...domains, ...bootstrap(domains) };
