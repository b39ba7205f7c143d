import type { Mail } from './call.ts';
import { type ClientRecords, demoClients } from './demo/clients.ts';
import { type CompanyRecords, demoCompanies } from './demo/companies.ts';
import { demoDays } from './demo/days.ts';
import { demoInvitations, demoMails, type InvitationRecords } from './demo/invitations.ts';
import { demoPeople, type PeopleRecords } from './demo/people.ts';
import { demoPlanning, type PlanningRecords } from './demo/planning.ts';
import { demoProjects, type ProjectRecords } from './demo/projects.ts';
import { demoTaskHistory, type TaskHistoryRecords } from './demo/taskHistory.ts';
import { demoTasks, type TaskRecords } from './demo/tasks.ts';

/** All that the server knows: plain data in lists, each fact once. What follows from it is computed for each answer. */
export type Records = PeopleRecords &
  CompanyRecords &
  InvitationRecords &
  ClientRecords &
  ProjectRecords &
  TaskRecords &
  TaskHistoryRecords &
  PlanningRecords & { mails: Mail[] };

/** The demo company as it stands on its first day. */
export function createDemo(now: Date): Records {
  const days = demoDays(now);
  const invitations = demoInvitations(days);
  return {
    ...demoPeople(days),
    ...demoCompanies(days),
    ...invitations,
    ...demoClients(),
    ...demoProjects(days),
    ...demoTasks(days),
    ...demoTaskHistory(days),
    ...demoPlanning(days),
    mails: demoMails(days, invitations),
  };
}
