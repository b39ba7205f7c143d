import { invalid, type Routes } from '../../call.ts';
import { nextId } from '../../rows.ts';
import { findProject, projectMembers } from './projects.ts';

export const projectPeople: Routes = {
  // The whole list of who is in the project.
  'PUT projects/<id>/assign-users': {
    for: 'staff',
    answer(call) {
      const { records, sent } = call;
      const project = findProject(call.path.id, call);
      if (!Array.isArray(sent.users)) throw invalid({ users: ['The list of people is missing.'] });
      const wanted = new Set(sent.users.map(Number));
      const colleagues = records.companyUsers.filter((row) => row.company_id === project.owner_company_id);
      if ([...wanted].some((id) => !colleagues.some((row) => row.id === id))) {
        throw invalid({ users: ['Somebody on the list is not in the company.'] });
      }
      const staying = records.projectUsers.filter(
        (link) => link.project_id !== project.id || wanted.delete(link.company_user_id),
      );
      const firstId = nextId(records.projectUsers);
      records.projectUsers = [
        ...staying,
        ...[...wanted].map((company_user_id, index) => ({
          id: firstId + index,
          project_id: project.id,
          company_user_id,
          default_user_rate: null,
        })),
      ];
      return { project_users: projectMembers(project, call) };
    },
  },
};
