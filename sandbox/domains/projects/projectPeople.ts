/*
 * Decides who belongs to a project and what a member costs there. readMembers checks a sent list
 * without changing anything, and saveMembers applies it; saving a project uses the same pair, so a
 * bad list is refused before links change. Where links are removed, keepEarnedRates runs first,
 * while they are still in the records.
 */
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { change, nextId } from '../../rows.ts';
import { amount, readFields } from '../../sentFields.ts';
import { keepEarnedRates } from '../time/keepEarnedRates.ts';
import { openToGuests } from './openToGuests.ts';
import { notifyOfNewProject, readersOfProject } from './projectEvents.ts';
import type { ProjectRow, ProjectUserRow } from './projectRecords.ts';
import { findProject, projectMembers, visibleProjects } from './projects.ts';

export const projectPeople: Routes = {
  // The whole list of who is in the project.
  'PUT projects/<id>/assign-users': {
    for: 'staff',
    answer(call) {
      const project = findProject(call.path.id, call);
      const members = readMembers(project, call);
      if (!members) throw invalid({ users: ['The list of people is missing.'] });
      saveMembers(project, members, call);
      return { project_users: projectMembers(project, call) };
    },
  },

  // What a member costs in the project; none for the person's own rate.
  'PUT project_users/<id>': {
    for: 'owners',
    answer(call) {
      const { records, path, sent } = call;
      const projects = visibleProjects(call).map(({ id }) => id);
      // A link in a project that the caller cannot see is treated like one that does not exist.
      const link = found(
        records.projectUsers.find((row) => row.id === Number(path.id) && projects.includes(row.project_id)),
        'Member of the project',
      );
      // Null is how a link says that it has no rate of its own, so undefined is turned into it.
      const { default_user_rate = null } = readFields({ default_user_rate: amount }, sent);
      change(records.projectUsers, link, { default_user_rate });
      return {};
    },
  },

  'POST projects/leave-project/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const { id } = findProject(call.path.id, call);
      const isMine = (link: ProjectUserRow) => link.project_id === id && link.company_user_id === me.id;
      keepEarnedRates(records.projectUsers.filter(isMine), ({ project }) => project?.id === id, call);
      records.projectUsers = records.projectUsers.filter((link) => !isMine(link));
      return {};
    },
  },
};

/** The people that a project is to have, when they were sent. */
export function readMembers(project: ProjectRow, { records, sent }: Call): readonly number[] | undefined {
  // Undefined means that no list was sent, and the members stay as they are. An empty list is a
  // real one and takes everybody out.
  if (sent.users === undefined) return undefined;
  if (!Array.isArray(sent.users)) throw invalid({ users: ['The list of people is missing.'] });
  // '7' and 7 become one person. Text that is no number turns into NaN, which matches no colleague
  // and is refused below.
  const wanted = [...new Set(sent.users.map(Number))];
  const colleagues = records.companyUsers.filter((row) => row.company_id === project.owner_company_id);
  if (wanted.some((id) => !colleagues.some((row) => row.id === id))) {
    throw invalid({ users: ['Somebody on the list is not in the company.'] });
  }
  return wanted;
}

/** Those who stay keep their rate. */
export function saveMembers(project: ProjectRow, members: readonly number[], call: Call): void {
  const { records } = call;
  // Taken before the links change, because the last step tells just those who did not see the
  // project until now.
  const readers = readersOfProject(project, call);
  const isLeaving = (link: ProjectUserRow) => link.project_id === project.id && !members.includes(link.company_user_id);
  keepEarnedRates(records.projectUsers.filter(isLeaving), (terms) => terms.project?.id === project.id, call);
  const joining = new Set(members);
  // For this project, delete answers true if the person was still in the set, so it keeps the link
  // and strikes the person off in one go. With links for 3 and 5 and members [5, 8], 5 keeps its
  // link, 3 loses it and 8 is left in joining. The set holds just the newcomers once this filter
  // has run.
  const staying = records.projectUsers.filter(
    (link) => link.project_id !== project.id || joining.delete(link.company_user_id),
  );
  // Read once for all newcomers: their links are not in the list yet, so the index has to set the
  // ids apart.
  const firstId = nextId(records.projectUsers);
  records.projectUsers = [
    ...staying,
    ...[...joining].map((company_user_id, index) => ({
      id: firstId + index,
      project_id: project.id,
      company_user_id,
      default_user_rate: null,
    })),
  ];
  openToGuests([project], [...joining], records);
  const isNew = (reader: { readonly id: number }) => !readers.some(({ id }) => id === reader.id);
  notifyOfNewProject(project, call, readersOfProject(project, call).filter(isNew));
}
