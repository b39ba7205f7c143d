/*
 * Answers with one project and its people and, when a page number is sent, a filtered page of its
 * tasks with counts and settings. The tasks start from those visible to the caller, are tested by
 * fits, gathered under their parents, then sorted and cut into pages. The request changes no
 * records.
 */
import { PROJECT_NOTIFICATION_SETTINGS } from '#core/lib/notifications.ts';
import type { Call, Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { pageOf } from '../../rows.ts';
import { notificationsOf, wantsNotice } from '../chat/notifications.ts';
import { isDone } from '../company/statuses.ts';
import { inBacklogOrder } from '../tasks/backlog.ts';
import { sortTasks } from '../tasks/sortTasks.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { isOn, taskRecord, taskUserRecords, visibleTasks } from '../tasks/tasks.ts';
import { hasWords } from '../tasks/taskSearch.ts';
import type { ProjectRow } from './projectRecords.ts';
import { findProject, linkedMembers, projectMembers, projectRecord } from './projects.ts';

const PAGE_SIZE = 50;

export const projectPage: Routes = {
  // The project alone, or with a page of its tasks when one is asked for.
  'GET load-projects/<id>': {
    for: 'signed-in',
    answer(call) {
      const row = findProject(call.path.id, call);
      const project = projectRecord(row, call);
      const details = {
        project,
        project_users: projectMembers(row, call),
        linked_company_users: linkedMembers(project, call),
      };
      // Without page_number the filters and the sort order have no effect.
      return call.sent.page_number ? { ...details, ...taskPage(row, call), ...settingsOf(row, call) } : details;
    },
  },
};

/** Whole families: a sub-task that fits the filters brings its parent along. Pages count the parents. */
function taskPage(project: ProjectRow, call: Call) {
  const { sent } = call;
  const tasks = visibleTasks(call).filter((task) => task.project_id === project.id);
  const fitting = tasks.filter((task) => fits(task, call));
  // If a parent does not fit but one of its two sub-tasks does, the parent is listed with that
  // sub-task alone and total_count is 1. A sub-task whose parent is not visible does not appear,
  // since the page is built from parents.
  const parents = tasks.filter(
    (task) =>
      !task.parent_task_id && (fitting.includes(task) || fitting.some((part) => part.parent_task_id === task.id)),
  );
  const sorted = sortTasks(parents, sent.sort, sent.direction, call);
  // Priority gets a second ordering on top of the sorted list. It has to come before the page is
  // cut, or it would arrange the tasks of one page alone.
  const listed = sent.sort === 'priority' ? inBacklogOrder(sorted) : sorted;
  const page = pageOf(listed, sent.page_number, PAGE_SIZE);
  // Sub-tasks join after the cut, so a page can hold more rows than PAGE_SIZE, and a family is not
  // split between two pages.
  const shown = page.rows.flatMap((parent) => [parent, ...fitting.filter((part) => part.parent_task_id === parent.id)]);
  return {
    tasks: shown.map((task) => taskRecord(task, call)),
    task_users: taskUserRecords(shown, call),
    total_count: parents.length,
    last_page: page.last_page,
    section_counts: countBy(parents.map((task) => task.status)),
  };
}

/**
 * The values 'a', 'b', 'a' give { a: 2, b: 1 }. A value that does not occur has no entry, not a
 * zero.
 */
function countBy(values: readonly string[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const value of values) counts[value] = (counts[value] ?? 0) + 1;
  return counts;
}

/** An empty filter lets all pass; without a status, only what is finished stays away. */
function fits(task: TaskRow, { records, sent }: Call): boolean {
  // All four conditions have to hold. Tag and user are turned into numbers to match the ids in the
  // records. A named status also shows finished tasks that have it, and 'all' shows both kinds.
  const { search, tag, user, status } = sent;
  return (
    hasWords(task.title, search) &&
    (!tag || tag === 'all' || task.tag_ids.includes(Number(tag))) &&
    (!user || isOn(task, Number(user), records)) &&
    (status ? status === 'all' || task.status === status : !isDone(task, records))
  );
}

/** What the project's editor and its header show besides. */
function settingsOf(project: ProjectRow, call: Call) {
  const { records, me, clock } = call;
  // Thirty days of 86,400,000 milliseconds back. The limit goes through serverTime because
  // changed_status_at is compared with it as text.
  const monthAgo = serverTime(new Date(clock.now().getTime() - 30 * 86_400_000));
  const overrides = records.notificationOverrides.filter(
    (row) => row.company_user_id === me.id && row.project_id === project.id,
  );
  // The two summaries are split off so that they do not reach global_defaults.
  const { dailySummary: _daily, weeklySummary: _weekly, ...global_defaults } = notificationsOf(me, records);
  return {
    title: project.name,
    tags: records.tags.filter((tag) => tag.project_id === project.id),
    completed_tasks_last_month: visibleTasks(call).filter(
      (task) => task.project_id === project.id && isDone(task, records) && (task.changed_status_at ?? '') >= monthAgo,
    ).length,
    inbound_email: me.user_role === 'guest_user' ? null : project.inbound_email,
    notification_settings: Object.fromEntries(
      PROJECT_NOTIFICATION_SETTINGS.map(({ key, globalKey }) => [key, wantsNotice(me, globalKey, project.id, records)]),
    ),
    notification_overrides: Object.fromEntries(overrides.map(({ key, push, email }) => [key, { push, email }])),
    global_defaults,
  };
}
