import type { Mail } from './call.ts';
import { type ClientRecords, demoClients } from './domains/company/demoClients.ts';
import { type CompanyRecords, demoCompanies } from './domains/company/demoCompanies.ts';
import { type ChatRecords, demoChats } from './domains/chat/demoChats.ts';
import { demoDays } from './demoDays.ts';
import { demoInvitations, demoMails, type InvitationRecords } from './domains/accounts/demoInvitations.ts';
import { demoLeads, type LeadRecords } from './domains/leads/demoLeads.ts';
import { demoOnboarding, type OnboardingRecords } from './domains/company/demoSetup.ts';
import { demoOperator, type OperatorRecords } from './domains/operator/demoOperator.ts';
import { demoMoney, type MoneyRecords } from './domains/money/demoMoney.ts';
import { demoPeople, type PeopleRecords } from './domains/accounts/demoPeople.ts';
import { demoPlanning, type PlanningRecords } from './domains/planning/demoPlanning.ts';
import { demoProjects, type ProjectRecords } from './domains/projects/demoProjects.ts';
import { demoSettings, type SettingsRecords } from './domains/settings/demoSettings.ts';
import { demoSupport, type SupportRecords } from './domains/company/demoChangelog.ts';
import { demoTaskHistory, type TaskHistoryRecords } from './domains/tasks/demoTaskHistory.ts';
import { demoTasks, type TaskRecords } from './domains/tasks/demoTasks.ts';
import { demoVault, type VaultRecords } from './domains/vault/demoVault.ts';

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
  SupportRecords &
  OnboardingRecords &
  SettingsRecords &
  OperatorRecords &
  MoneyRecords & { mails: Mail[] };

/** The demo company as it stands on its first day. */
export function createDemo(now: Date, zone?: string): Records {
  const days = demoDays(now, zone);
  const invitations = demoInvitations(days);
  const people = demoPeople(days);
  const tasks = demoTasks(days);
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
    ...demoSupport(days),
    ...demoOnboarding(days),
    ...demoSettings(days),
    ...demoOperator(days),
    ...demoMoney(days, people, tasks),
    mails: demoMails(days, invitations),
  };
}
