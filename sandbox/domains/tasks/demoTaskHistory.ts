import type { Days } from '../../daysFrom.ts';
import { taskId, who } from '../../demoIds.ts';
import { demoPullRequests } from './demoPullRequests.ts';
import type { FormerStatusRow, TaskBlockerRow, TaskHistoryRecords } from './taskHistoryRecords.ts';

export function demoTaskHistory(days: Days): TaskHistoryRecords {
  const blocker = (id: number, task: number, fields: Partial<TaskBlockerRow>): TaskBlockerRow => ({
    id,
    task_id: taskId(task),
    blocker_user_id: null,
    blocker_label: null,
    note: null,
    waiting_since: days.at(-2, '13:00'),
    reply_received_at: null,
    reply_answers_question: null,
    assignee_company_user_id: null,
    ...fields,
  });
  const former = (task: number, statuses: readonly (readonly [status: string, daysAgo: number])[]): FormerStatusRow[] =>
    statuses.map(([to_status, daysAgo]) => ({
      task_id: taskId(task),
      to_status,
      changed_at: days.at(-daysAgo, '08:30'),
    }));

  return {
    taskBlockers: [
      blocker(1, 5, { blocker_user_id: who.priya, note: 'Which keys does the search field use already?' }),
      // The client replied, but not to the question.
      blocker(2, 6, {
        blocker_label: 'Client',
        note: 'Prices from page 13 on',
        waiting_since: days.at(-4, '09:30'),
        reply_received_at: days.ago(3 * 3600),
        reply_answers_question: false,
      }),
      blocker(4, 46, { blocker_label: 'Client', note: 'Which sizes sell?', waiting_since: days.at(-11, '10:15') }),
      // "Approve the homepage photography" waits for Mara.
      blocker(3, 48, { blocker_user_id: who.mara, note: 'Which of the two harbour pictures?' }),
    ],
    jobClaims: [{ task_id: taskId(14), company_user_id: who.theo, claimed_at: days.at(-1, '09:05') }],
    jobDismissals: [],
    pullRequests: demoPullRequests(),
    taskDrafts: [],
    formerStatuses: [
      ...former(2, [
        ['open', 30],
        ['estimated', 21],
      ]),
      ...former(17, [
        ['open', 30],
        ['in-progress', 16],
      ]),
      ...former(20, [
        ['in-progress', 12],
        ['completed', 6],
      ]),
    ],
    slips: [-12, -6, -1].map((offset) => ({
      task_id: taskId(25),
      company_user_id: who.mara,
      scheduled_for: days.day(offset),
    })),
    taskLeases: [],
  };
}
