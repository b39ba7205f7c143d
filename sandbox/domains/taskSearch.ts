import type { Routes } from '../call.ts';
import type { TaskRow } from '../demo/tasks.ts';
import type { Records } from '../records.ts';
import { sortTasks } from './sortTasks.ts';
import { lastActivity } from './lastActivity.ts';
import { projectOf } from './taskRooms.ts';
import { taskRecord, visibleTasks } from './tasks.ts';

const PAGE_SIZE = 20;

export const taskSearch: Routes = {
  // Everything that the person may see, finished tasks too. An empty filter lets all through.
  'GET tasks/search_all': {
    for: 'signed-in',
    answer(call) {
      const { records, sent } = call;
      const page = Math.max(1, Math.trunc(Number(sent.page)) || 1);
      const sort = sent.sort === 'priority' ? 'priority' : 'activity';
      const found = visibleTasks(call).filter((task) => {
        const { project, client } = projectOf(task, records);
        return (
          hasWords(task.title, sent.title) &&
          (!sent.acronym || project?.acronym === sent.acronym) &&
          (!sent.priority || task.priority === sent.priority) &&
          (!sent.client_company_id || client?.client_company_id === Number(sent.client_company_id)) &&
          (!(Number(sent.user_id) > 0) || isOn(task, Number(sent.user_id), records))
        );
      });
      const sorted = sortTasks(found, sort, sort === 'activity' ? 'desc' : 'asc', call);
      const data = sorted.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE).map((task) => {
        const { project, client } = projectOf(task, records);
        return {
          ...taskRecord(task, call),
          project: project ? { id: project.id, acronym: project.acronym, client_color: client?.color ?? null } : null,
          // Here the project's members, whom a picker offers first.
          users: records.projectUsers
            .filter((link) => link.project_id === project?.id)
            .map(({ company_user_id }) => ({ company_user_id })),
          last_activity: lastActivity(task, call),
        };
      });
      return { tasks: { data, current_page: page }, total: found.length };
    },
  },

  // What waits on the job board for whoever asks.
  'GET nav-counts': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const isClaimed = (id: string) => records.jobClaims.some((claim) => claim.task_id === id);
      const listed = visibleTasks(call).filter(
        (task) => task.status === 'available' && !task.parent_task_id && !isClaimed(task.id),
      );
      return { job_board_count: me.user_role === 'guest_user' ? 0 : listed.length };
    },
  },
};

/** Whether a text has all words of a search, in any order and case. */
export function hasWords(text: string, search: unknown): boolean {
  const words = String(search ?? '')
    .toLowerCase()
    .split(/\s+/);
  return words.every((word) => text.toLowerCase().includes(word));
}

/** Whether somebody works on a task or owns it. */
export function isOn(task: TaskRow, companyUserId: number, { taskUsers }: Records): boolean {
  return taskUsers.some((row) => row.task_id === task.id && row.company_user_id === companyUserId);
}
