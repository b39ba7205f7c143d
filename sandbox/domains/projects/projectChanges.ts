import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { isUuid } from '../../sentFields.ts';
import { passClientRoom } from '../chat/passClientRoom.ts';
import { changeTimers } from '../time/changeTimers.ts';
import { invoiceOf } from '../time/fixedTime.ts';
import { UNREVIEWED } from '../time/reviewAfter.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { blankProject } from './blankProject.ts';
import { notifyOfNewProject } from './projectEvents.ts';
import { readProjectFields } from './projectFields.ts';
import { saveFiles } from './projectFiles.ts';
import { saveOwnNotices } from './projectNotices.ts';
import { readMembers, saveMembers } from './projectPeople.ts';
import type { ProjectRow } from './projectRecords.ts';
import { findProject, projectMembers, projectRecord } from './projects.ts';
import { saveTags } from './projectTags.ts';

export const projectChanges: Routes = {
  'POST projects': {
    for: 'staff',
    names: ['projects.name'],
    answer(call) {
      const sent = call.sent.projects;
      if (typeof sent !== 'object' || !sent) throw invalid({ projects: ['The project is missing.'] });
      const project = findCreated(sent, call) ?? createProject({ ...call, sent: sent as Call['sent'] });
      return { projects: projectRecord(project, call), project_users: projectMembers(project, call) };
    },
  },

  // The fields that are sent. Everybody chooses what he or she is told of; all else is for the team.
  'PUT projects/<id>': {
    for: 'signed-in',
    names: ['name'],
    answer(call) {
      const { records, me, sent } = call;
      const project = findProject(call.path.id, call);
      const isForTeam = Object.keys(sent).some((field) => field !== 'id' && field !== 'notifications');
      if (me.user_role === 'guest_user' && isForTeam) {
        throw new Refusal(403, 'Only the team changes a project. You choose what it tells you of.');
      }
      const changed = saveProject(project, call);
      return {
        project: projectRecord(changed, call),
        project_users: projectMembers(changed, call),
        tags: records.tags.filter((tag) => tag.project_id === changed.id),
      };
    },
  },
};

/** The project that this request has made already: a page that got no answer sends it again. */
function findCreated({ id }: { readonly id?: unknown }, call: Call): ProjectRow | undefined {
  const known = call.records.projects.find((project) => project.id === id);
  if (known?.deleted_at && known.owner_company_id === call.me.company_id) {
    throw new Refusal(409, 'This project was deleted meanwhile.');
  }
  return known && findProject(known.id, call);
}

function createProject(call: Call): ProjectRow {
  const { records, me, sent, clock } = call;
  const id = String(sent.id);
  if (!isUuid(id)) throw invalid({ id: ['The project needs an id.'] });
  const blank = blankProject(id, me.company_id, serverTime(clock.now()));
  const users = [...new Set([me.id, ...[sent.users ?? []].flat()])]; // or it would be out of sight for who made it
  const named = { ...call, sent: { name: '', ...sent, users } };
  readProjectFields(blank, named); // refuses before anything is there
  readMembers(blank, named);
  records.projects.push(blank);
  const project = saveProject(blank, named);
  notifyOfNewProject(project, call);
  return project;
}

/** Gives a project what was sent. Nothing changes when a part of it is refused. */
function saveProject(project: ProjectRow, call: Call): ProjectRow {
  const fields = readProjectFields(project, call);
  const members = readMembers(project, call);
  const changed = change(call.records.projects, project, fields);
  if (changed.client_id !== project.client_id) {
    const { records, me } = call;
    const tasks = records.tasks.filter(({ project_id }) => project_id === project.id);
    const clients = { former: project.client_id, next: changed.client_id, team: project.owner_company_id };
    passClientRoom([project, ...tasks], clients, records);
    if (me.user_role !== 'admin') endReviews(project, call);
  }
  if (members) saveMembers(changed, members, call);
  saveFiles(changed, call);
  saveTags(changed, call);
  saveOwnNotices(changed, call);
  return changed;
}

/**
 * A project's time goes with it to another client, who is to pay what no invoice bills yet. People without a rate of their own
 * can earn another one there.
 */
function endReviews({ id }: ProjectRow, call: Call): void {
  const isUnsettled = (row: TimerRow) => !invoiceOf(row, call) || (row.user_rate === null && !row.is_paid);
  const moved = call.records.timers.filter(
    (row) => row.project_id === id && row.reviewed_at !== null && isUnsettled(row),
  );
  changeTimers(
    moved.map((row) => [row, UNREVIEWED]),
    call,
  );
}
