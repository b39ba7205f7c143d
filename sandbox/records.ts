import type { Mail } from './call.ts';
import { type ChatRecords, demoChats } from './demo/chats.ts';
import { type ClientRecords, demoClients } from './demo/clients.ts';
import { type CompanyRecords, demoCompanies } from './demo/companies.ts';
import { demoDays } from './demo/days.ts';
import { demoInvitations, demoMails, type InvitationRecords } from './demo/invitations.ts';
import { demoLeads, type LeadRecords } from './demo/leads.ts';
import { demoMoney, type MoneyRecords } from './demo/money.ts';
import { demoOnboarding, type OnboardingRecords } from './demo/onboarding.ts';
import { demoOperator, type OperatorRecords } from './demo/operator.ts';
import { demoPeople, type PeopleRecords } from './demo/people.ts';
import { demoPlanning, type PlanningRecords } from './demo/planning.ts';
import { demoProjects, type ProjectRecords } from './demo/projects.ts';
import { demoSettings, type SettingsRecords } from './demo/settings.ts';
import { demoSupport, type SupportRecords } from './demo/support.ts';
import { demoTaskHistory, type TaskHistoryRecords } from './demo/taskHistory.ts';
import { demoTasks, type TaskRecords } from './demo/tasks.ts';
import { demoVault, type VaultRecords } from './demo/vault.ts';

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
