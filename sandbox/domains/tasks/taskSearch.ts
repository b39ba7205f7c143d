/*
 * Searches the tasks that the caller may see, and counts those that wait on the job board. Both
 * requests start from visibleTasks and narrow it down, so neither reaches beyond what the caller
 * sees. The search filters, sorts and cuts out a page before it builds the fuller records, which
 * are thus made for the rows of that page alone.
 */
import type { FoundTask } from '#core/records/task.ts';
import type { Routes } from '../../call.ts';
import { pageOf } from '../../rows.ts';
import { lastActivity } from './lastActivity.ts';
import { isDismissed, isListed } from './listings.ts';
import { sortTasks } from './sortTasks.ts';
import { projectOf } from './taskRooms.ts';
import { isOn, taskRecord, visibleTasks } from './tasks.ts';

const PAGE_SIZE = 20;

export const taskSearch: Routes = {
  // Everything that the person may see, finished tasks too. An empty filter lets all through.
  'GET tasks/search_all': {
    for: 'signed-in',
    answer(call) {
      const { records, sent } = call;
      // Anything but 'priority', a missing value included, sorts by activity.
      const sort = sent.sort === 'priority' ? 'priority' : 'activity';
      // A task has to pass every filter that was sent. A user_id that is 0, negative or no number
      // counts as no filter.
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
      // Activity runs from the latest to the oldest.
      const sorted = sortTasks(found, sort, sort === 'activity' ? 'desc' : 'asc', call);
      const { rows, current_page } = pageOf(sorted, sent.page, PAGE_SIZE);
      const data = rows.map((task): FoundTask => {
        const { project, client } = projectOf(task, records);
        // The fields after the spread win over those of the same name in the task's record. The
        // users here are the people of the project, not those on the task.
        return {
          ...taskRecord(task, call),
          project: project ? { id: project.id, acronym: project.acronym, client_color: client?.color ?? null } : null,
          users: records.projectUsers
            .filter((link) => link.project_id === project?.id)
            .map(({ company_user_id }) => ({ company_user_id })),
          last_activity: lastActivity(task, call),
        };
      });
      // The total counts all matches, not the page: 45 found tasks give 45 beside at most 20 rows.
      return { tasks: { data, current_page }, total: found.length };
    },
  },

  // What waits on the job board for whoever asks.
  'GET nav-counts': {
    for: 'signed-in',
    answer(call) {
      const { records, me } = call;
      const listed = visibleTasks(call).filter((task) => isListed(task, records) && !isDismissed(task, call));
      // Guests get 0, whatever is listed.
      return { job_board_count: me.user_role === 'guest_user' ? 0 : listed.length };
    },
  },
};

/** Whether a text has all words of a search, in any order and case. */
export function hasWords(text: string, search: unknown): boolean {
  // An empty search becomes [''], and every text includes the empty word, so all titles pass.
  // Words also match inside longer ones: 'pho' finds 'Photos'.
  const words = String(search ?? '')
    .toLowerCase()
    .split(/\s+/);
  return words.every((word) => text.toLowerCase().includes(word));
}
