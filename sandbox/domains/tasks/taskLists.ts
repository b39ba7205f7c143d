/*
 * Answers the requests that list tasks: a search with tabs, filters and pages, the tasks that wait
 * for approval, and those of one status. They start from what visibleTasks or deletedTasks gives
 * for the person who asks, and none of them changes a record. In the search a task passes the test
 * of its tab from isIn, then the filters in fits, and what is left is sorted and cut into a page.
 * The totals cover all that was found, while people and slips are looked up for the rows of the
 * page alone.
 */
import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { ClientStatus } from '#core/records/client.ts';
import type { Call, Routes } from '../../call.ts';
import { pageOf } from '../../rows.ts';
import { todayOf } from '../../zones.ts';
import { isDone, workflowOf } from '../company/statuses.ts';
import { dueDay } from './dueDay.ts';
import { isListed } from './listings.ts';
import { sortTasks } from './sortTasks.ts';
import type { TaskRow } from './taskRecords.ts';
import { projectOf } from './taskRooms.ts';
import { deletedTasks, isOn, taskRecords, taskUserRecords, visibleTasks } from './tasks.ts';
import { hasWords } from './taskSearch.ts';
import { workersOn } from './workersOn.ts';

const PAGE_SIZE = 50;
const LARGEST_PAGE = 5000;

export const taskLists: Routes = {
  // One page of a person's, the team's or the job board's tasks. An empty filter lets all through.
  'GET tasks/search': {
    for: 'signed-in',
    answer(call) {
      const { records, sent } = call;
      // Kept apart from what is found, because the ids on the job board are given for all visible
      // tasks, whatever the tab and the filters.
      const tasks = visibleTasks(call);
      // isIn runs once and prepares its sets; the function that it returns is what runs for each
      // task.
      const found = tasks.filter(isIn(String(sent.tab), call)).filter((task) => fits(task, call));
      // A size that is missing, 0 or no number gives 50, and 9000 is cut to 5000.
      const size = Math.min(Number(sent.page_size) || PAGE_SIZE, LARGEST_PAGE);
      const sorted = sortTasks(found, sent.sort === 'worklist' ? 'priority' : sent.sort, sent.direction, call);
      const { rows, last_page } = pageOf(sorted, sent.page, size);
      // Counts over all pages. Tasks in the "new" section get no count of their own, so the three
      // numbers can add up to less than total_count.
      const count = (section: Section) => found.filter((task) => sectionOf(task) === section).length;
      return {
        ...withPeople(rows, call),
        last_page,
        total_count: found.length,
        in_progress_count: count('in progress'),
        not_started_count: count('not started'),
        hold_count: count('hold'),
        job_board_listed_task_ids: tasks.filter((task) => isListed(task, records)).map(({ id }) => id),
        slip_counts: slipCounts(rows, call),
      };
    },
  },

  // Those in a stage that somebody else has to approve, the longest waiting first.
  'GET tasks/needs-review': {
    for: 'signed-in',
    answer(call) {
      const { records, me, clock } = call;
      // The stages come from the workflow of the asker's own company. Keyed by status, they both
      // pick out the waiting tasks and supply the title and colour of the stage.
      const stages = new Map(
        workflowOf(records, me.company_id)
          .filter(({ confirm_trigger }) => confirm_trigger === 'human_approval')
          .map((row) => [row.value, row]),
      );
      const waiting = visibleTasks(call).flatMap((task) => {
        const stage = stages.get(task.status);
        return stage ? [{ task, stage }] : [];
      });
      // Times are compared as text, which works because the year comes first. A task without a
      // time gets "9999" and so goes to the end.
      const since = ({ task }: (typeof waiting)[number]) => task.changed_status_at ?? '9999';
      return {
        tasks: waiting
          .toSorted((a, b) => since(a).localeCompare(since(b)))
          .map(({ task, stage }) => {
            const { project, client } = projectOf(task, records);
            // The stored time names no zone. With the T and the Z it is read as UTC, not in the
            // zone of the machine. The days below are not rounded: 36 hours give 1.5.
            const entered = task.changed_status_at && Date.parse(`${task.changed_status_at.replace(' ', 'T')}Z`);
            return {
              id: task.id,
              title: task.title,
              project_name: project?.name ?? null,
              client_name: client?.name ?? null,
              status: task.status,
              stage_title: stage.title,
              stage_color: stage.color,
              assignees: taskUserRecords([task], call)
                .filter(({ role }) => role === 'assigned')
                .map(({ user }) => user.name),
              days_in_stage: entered ? (clock.now().getTime() - entered) / 86_400_000 : null,
            };
          }),
      };
    },
  },

  'GET load-tasks-by-status/<status>': {
    for: 'signed-in',
    answer(call) {
      const { path, sent } = call;
      // "deleted" is not looked up as a status here but has its own source. For other statuses
      // nothing is held back as finished, so completed tasks can be listed too.
      const tasks =
        path.status === 'deleted'
          ? deletedTasks(call)
          : visibleTasks(call).filter((task) => task.status === path.status);
      return withPeople(
        tasks.filter((task) => !sent.project_id || task.project_id === sent.project_id),
        call,
      );
    },
  },
};

function withPeople(rows: readonly TaskRow[], call: Call) {
  return { tasks: taskRecords(rows, call), task_users: taskUserRecords(rows, call) };
}

/** Which tasks one of the lists holds. */
function isIn(tab: string, call: Call): (task: TaskRow) => boolean {
  const { records, me, sent } = call;
  const today = todayOf(call);
  const own = new Set(records.taskUsers.filter((row) => row.company_user_id === me.id).map((row) => row.task_id));
  // Grouped once, so that isWorker needn't search all the rows again for each task.
  const people = groupBy(records.taskUsers, ({ task_id }) => task_id);
  /** Also in place of somebody who has left. */
  const isWorker = (task: TaskRow) =>
    !isDone(task, records) && workersOn(task, records, people.get(task.id) ?? []).includes(me.id);
  // Asking for a status lifts the ban on finished tasks; otherwise a search for "completed" would
  // find nothing.
  const isOpen = (task: TaskRow) => Boolean(sent.status) || !isDone(task, records);
  const isWanted = (task: TaskRow) => isOpen(task) && (sent.owner !== 'mine' || task.owner === me.id);
  const isOwnProject = (task: TaskRow) =>
    records.projectUsers.some((row) => row.project_id === task.project_id && row.company_user_id === me.id);
  const lists: Readonly<Record<string, (task: TaskRow) => boolean>> = {
    // Finished tasks get in through a person's own row alone, since isWorker is false for them
    // even when a status is asked for.
    my_tasks: (task) => (own.has(task.id) || isWorker(task)) && isOpen(task),
    waiting_on_me: (task) =>
      isOpen(task) && records.taskBlockers.some((row) => row.task_id === task.id && row.blocker_user_id === me.id),
    // The job board goes by isListed and looks neither at isOpen nor at the owner filter.
    job_board: (task) => isListed(task, records) && (sent.scope !== 'mine' || isOwnProject(task)),
    new: (task) => isWanted(task) && task.priority === 'new',
    // Anybody's plan for today counts, not just that of the person who asks.
    today_tasks: (task) =>
      isWanted(task) && records.taskUsers.some((row) => row.task_id === task.id && row.next_work_day === today),
    // A task due today is not past due yet. One without a due day compares as "9999" and never is.
    past_due: (task) => isWanted(task) && (dueDay(task) ?? '9999') < today,
  };
  // A tab that is missing or unknown gives all open tasks, still narrowed by the owner filter.
  return lists[tab] ?? isWanted;
}

function fits(task: TaskRow, { records, sent }: Call): boolean {
  // A task for which no client is found passes as one with an active client.
  const { client } = projectOf(task, records);
  // One match among the people is enough, and likewise among the projects, but the different
  // filters must all hold.
  const people = listOf(sent.user_ids).map(Number);
  const projects = listOf(sent.project_ids);
  return (
    hasWords(task.title, sent.search) &&
    (!sent.status || task.status === sent.status) &&
    (!sent.client_status || fitsClient(client?.status ?? 'active', sent.client_status)) &&
    (people.length === 0 || people.some((id) => isOn(task, id, records))) &&
    (projects.length === 0 || projects.includes(task.project_id ?? ''))
  );
}

/** "active" stands for all for whom work goes on: who writes a first task has a new client. */
const fitsClient = (status: ClientStatus, wanted: unknown) =>
  wanted === 'active' ? ACTIVE_CLIENT_STATUSES.has(status) : status === wanted;

/**
 * Makes a list of whatever was sent: nothing gives [], a single "a" gives ["a"], and empty entries
 * are dropped. So a list of blanks filters nothing.
 */
const listOf = (sent: unknown) => [sent ?? []].flat().filter(Boolean);

type Section = 'new' | 'hold' | 'not started' | 'in progress';

function sectionOf({ status, priority }: TaskRow): Section {
  // Asked first, so a task on hold whose priority is "new" counts as on hold.
  if (status === 'hold') return 'hold';
  if (priority === 'new') return 'new';
  // Whatever isn't named here counts as in progress, even a finished task when the search asks for
  // its status.
  return ['open', 'need-estimate', 'estimated'].includes(status) ? 'not started' : 'in progress';
}

/** How often each of them was planned for a day on which it was not finished. */
function slipCounts(rows: readonly TaskRow[], { records }: Call): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const { task_id } of records.slips) {
    // Slips of tasks outside the page are passed over. A task with two slips gets 2, and one
    // without any has no entry at all.
    if (rows.some(({ id }) => id === task_id)) counts[task_id] = (counts[task_id] ?? 0) + 1;
  }
  return counts;
}
