import type { Task, TaskFile } from '#core/records/task.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, projectId, taskId, who } from '../../demoIds.ts';
import { BLANK_TASK } from './blankTask.ts';
import { pullRequestUrl } from './demoPullRequests.ts';
import { NO_DATE } from './dueDay.ts';
import type { TaskRecords, TaskRow, TaskUserRow } from './taskRecords.ts';
import { UNPLANNED } from './unplanned.ts';

interface Draft extends Partial<TaskRow> {
  /** Number of the parent task. */
  readonly under?: number;
  /** Assigned people; Mara when not given. */
  readonly for?: readonly number[];
  /** Days from today. */
  readonly due?: number;
  /** Days ago. */
  readonly made?: number;
  /** Days ago, of the last change. */
  readonly changed?: number;
  /** How Mara plans with it. */
  readonly plan?: Partial<TaskUserRow>;
}

const { mara, priya, lena, theo, ivo, sam, tomas } = who;
const [KES, BIR, ALD, NOR, SUP] = [1, 2, 3, 4, 5];
/** The series of task 12. */
const SERIES = {
  recurrence_group_id: 'shop-updates',
  recurrence_type: 'after_completion',
  recurrence_interval: 2,
  recurrence_unit: 'weeks',
} as const;

/** Numbered after those of the projects. */
const file = (id: number, name: string, fields: Partial<TaskFile>): TaskFile => ({
  id,
  name,
  filename: null,
  file_path: null,
  thumbnail: null,
  type: 'link',
  preview: null,
  description: null,
  instructions: null,
  ...fields,
});
const REPORT = file(10, 'trails-2026.csv', {
  filename: 'demo/trails-2026.csv',
  file_path: 'demo/trails-2026.csv',
  type: 'text/csv',
});
/** With logins in the project's vault. */
const CHECKER = file(11, 'Accessibility checker', { filename: 'https://checker.kestrel.example' });

export function demoTasks(days: Days): TaskRecords {
  const tasks: TaskRow[] = [];
  const taskUsers: TaskUserRow[] = [];

  /** Tasks are numbered in the order in which they stand below. */
  function task(
    project: number | undefined,
    status: string,
    priority: Task['priority'],
    title: string,
    { under, for: assigned = [mara], due, made = 30, changed = Math.min(made, 5), plan, ...fields }: Draft = {},
  ): void {
    const id = taskId(tasks.length + 1);
    const touched = days.at(-changed, '08:30');
    const statusChanged = status !== 'open';
    const row: TaskRow = {
      ...BLANK_TASK,
      id,
      title,
      project_id: project ? projectId(project) : null,
      status,
      priority,
      due_date: due === undefined ? NO_DATE : `${days.day(due)} 00:00:00`,
      owner: mara,
      owner_company_id: AGENCY,
      parent_task_id: under ? taskId(under) : null,
      changed_status_at: statusChanged ? touched : null,
      changed_status_by: statusChanged ? (assigned[0] ?? mara) : null,
      created_at: days.at(-made, '08:00'),
      updated_at: touched,
      ...(fields.worker_payout_approved_at && { worker_payout_company_user_id: assigned[0] }),
      ...fields,
    };
    tasks.push(row);
    for (const company_user_id of new Set([...assigned, row.owner!])) {
      taskUsers.push({
        id: taskUsers.length + 1,
        task_id: id,
        company_user_id,
        role: assigned.includes(company_user_id) ? 'assigned' : 'owner',
        is_unseen: false,
        ...UNPLANNED,
        ...(company_user_id === mara && plan),
      });
    }
  }

  // 1-4: overdue, due today, due tomorrow, without a date
  task(BIR, 'in-progress', 'urgent', 'Correct the opening hours in the shop footer', { due: -2, made: 9, estimate: 1 });
  task(KES, 'in-progress', 'high', 'Rebuild the trail-finder map with clustered pins', {
    due: 0,
    for: [mara, theo],
    pr: pullRequestUrl(219),
    detail:
      '<p>Six hundred pins on one screen tell nobody anything. Pins that lie close together become one, with their number.</p><ul><li>A click on a cluster zooms in</li><li>The list beside the map follows</li></ul>',
    note: 'Ask Sam about the ferry stops',
    tag_ids: [1, 2],
    estimate: 24,
    updated_at: days.ago(4 * 3600),
    plan: { next_work_day: days.day(0) },
  });
  task(KES, 'open', 'regular', 'Send Kestrel the pin colours to approve', {
    due: 1,
    made: 4,
    plan: { next_work_day: days.day(1) },
  });
  task(KES, 'open', 'active', 'Show the weather beside each trail', { tag_ids: [1], estimate: 10 });
  // 5-6: waiting for a person; for the client, who replied
  task(KES, 'need-info', 'regular', 'Keyboard path through the pins', { due: 6, tag_ids: [1, 2], estimate: 6 });
  task(BIR, 'need-info', 'regular', 'Price list for the spring catalogue', {
    due: 5,
    note: 'Prices confirmed up to page 12',
    estimate: 8,
  });
  // 7-8: with unread messages; with messages that do not count as unread
  task(KES, 'in-progress', 'urgent', 'Cluster radius follows the zoom level', {
    pr: pullRequestUrl(216),
    due: 3,
    for: [theo, mara],
    detail:
      '<p>Zoomed out, a cluster may cover a whole valley. Zoomed in, two trails that start at the same car park have to come apart.</p>',
    tag_ids: [2],
    estimate: 5,
  });
  task(KES, 'need-estimate', 'regular', 'Estimate the winter gear landing page', { due: 14, for: [theo] });
  // 9-11: with two sub-tasks
  task(KES, 'in-progress', 'regular', 'Keep a trail on the phone without a signal', { due: 12, estimate: 30 });
  task(KES, 'in-progress', 'regular', 'Store the map of one trail', { under: 9, for: [theo], due: 8 });
  task(KES, 'open', 'regular', 'Tell how old the stored copy is', { under: 9 });
  // 12: comes back every two weeks
  task(BIR, 'open', 'regular', 'Install the shop updates and test an order', {
    ...SERIES,
    recurrence_active: true,
    due: 4,
    made: 10,
    estimate: 2,
  });
  // 13-15: offered to the team; claimed; refused there, since its date has passed
  task(KES, 'available', 'regular', 'Describe the trail photos for people who cannot see them', {
    for: [],
    tag_ids: [3],
    estimate: 6,
    project_contract_id: 4,
  });
  task(KES, 'open', 'active', 'Translate the trail ratings into French', {
    for: [theo],
    tag_ids: [3],
    estimate: 3,
    changed: 1,
  });
  task(BIR, 'open', 'low', 'Crop the product photos of the winter sale', { for: [], due: -6, estimate: 4 });
  // 16-17: on hold; waiting for a review
  task(BIR, 'hold', 'hold', 'Move the shop to the new payment rules', { is_on_hold: true, made: 60, changed: 20 });
  task(KES, 'turned-in', 'regular', 'Filter trails by length and climb', {
    for: [theo],
    changed: 8,
    estimate: 12,
    pr: pullRequestUrl(217),
  });
  // 18-20: how Mara planned them: snoozed, for later, starred for today
  task(KES, 'open', 'regular', 'Compare two suppliers of map pictures', { plan: { snooze_until: days.day(6) } });
  task(KES, 'open', 'low', 'Trails that a train goes to', { plan: { later_at: days.at(-3, '11:00') } });
  task(KES, 'reopened', 'urgent', 'Answer the accessibility report on the map', {
    files: [REPORT, CHECKER],
    due: 2,
    changed: 1,
    plan: { next_work_day: days.day(0) },
  });
  // 21: with a pull request
  task(KES, 'staging', 'regular', 'Find trails with accents in their names', {
    for: [theo],
    branch: 'task-a0000021-find-trails-with-accents-in-their-names',
    pr: pullRequestUrl(214),
    changed: 1,
    estimate: 4,
  });
  // 22: at a fixed price, the worker's share approved
  task(KES, 'completed', 'regular', 'Draw the twelve trail icons', {
    for: [tomas],
    fixed_price: 1200,
    worker_fixed_payout: 540,
    worker_payout_approved_at: days.at(-3, '15:30'),
    made: 40,
    changed: 4,
  });
  // 23-24: deleted; closed
  task(BIR, 'open', 'low', 'Banner for the autumn sale', { made: 50, deleted_at: days.at(-7, '12:10') });
  task(KES, 'closed', 'regular', 'Lead old trail addresses to the new ones', { for: [theo], made: 80, changed: 30 });
  // 25: planned three times and never begun
  task(NOR, 'open', 'regular', 'Choose where the retrospective photos are kept', {
    needs_direction: true,
    made: 26,
    plan: { next_work_day: days.day(-1) },
  });
  // 26: nobody's yet
  task(KES, 'open', 'new', 'Try the map on small phones', { for: [], made: 1 });
  // 27-28: the former rounds of 12
  task(BIR, 'completed', 'regular', 'Install the shop updates and test an order', {
    ...SERIES,
    made: 38,
    changed: 24,
  });
  task(BIR, 'completed', 'regular', 'Install the shop updates and test an order', {
    ...SERIES,
    made: 24,
    changed: 10,
  });
  // 29-30: without a project
  task(undefined, 'open', 'low', 'Charter calendar: show the skipper next to each trip', { made: 90, changed: 70 });
  task(undefined, 'open', 'new', 'Booking form loses the chosen dentist', {
    made: 1,
    detail: '<p>Fennimore Dental writes: whoever reloads the page books with the first dentist who is free.</p>',
  });

  // The others: every status and every priority.
  // Two things stand in the way of offering it, of which the second shows once the first is settled.
  task(KES, 'open', 'new', 'Bridge on the Otter Loop is closed', {
    made: 2,
    due: -1,
    tag_ids: [3],
    estimate: 1,
    project_contract_id: 3,
  });
  task(KES, 'estimated', 'regular', 'Let people rate a trail', { for: [theo], estimate: 16, pr: pullRequestUrl(203) });
  task(KES, 'reviewed', 'active', 'Shorter texts on the trail pages', {
    for: [priya],
    fixed_price: 480,
    worker_fixed_payout: 220,
    worker_payout_approved_at: days.at(-2, '10:05'),
    tag_ids: [3],
    changed: 3,
    pr: pullRequestUrl(209),
  });
  task(KES, 'turned-in', 'high', 'Load the trail photos faster', {
    for: [tomas],
    changed: 15,
    estimate: 6,
    pr: pullRequestUrl(207),
  });
  // Here both show at once.
  task(KES, 'need-estimate', 'low', 'Print a trail on one page', { made: 55, changed: 50, due: -3 });
  task(KES, 'staging', 'active', 'Say when a car park is full', {
    for: [theo],
    changed: 2,
    estimate: 9,
    pr: pullRequestUrl(198),
  });
  task(KES, 'in-progress', 'regular', 'Write the words for the public beta', {
    for: [mara, sam],
    due: 9,
    tag_ids: [3],
  });
  task(KES, 'open', 'regular', 'Move the map settings out of the code', {
    for: [theo],
    made: 75,
    changed: 75,
    pr: pullRequestUrl(211),
  });
  task(KES, 'open', 'low', 'Dark colours for the map at night', { made: 100, changed: 100 });
  task(KES, 'hold', 'hold', 'Trails across the border', { is_on_hold: true, made: 85, changed: 60 });
  task(BIR, 'reopened', 'high', 'Discount code works only once', { due: 1, changed: 1, tag_ids: [5], estimate: 2 });
  task(BIR, 'in-progress', 'active', 'Gift wrapping as an option at checkout', { for: [tomas], due: 7, estimate: 8 });
  task(BIR, 'turned-in', 'regular', 'New photos for the lamp collection', {
    for: [tomas],
    changed: 2,
    tag_ids: [4],
    recurrence_group_id: 'lamp-photos',
    recurrence_type: 'fixed_schedule',
    recurrence_schedule: 'first_of_month',
    recurrence_active: true,
  });
  task(BIR, 'open', 'urgent', 'Order mails arrive twice', { made: 2, due: 0, tag_ids: [5] });
  task(BIR, 'open', 'regular', 'Explain the delivery times abroad', { made: 48, changed: 48, tag_ids: [4] });
  task(BIR, 'need-info', 'low', 'Sizes for the linen range', { made: 33, changed: 12 });
  task(ALD, 'published', 'regular', 'Write the opening-week newsletter', {
    for: [ivo],
    fixed_price: 320,
    worker_fixed_payout: 187.5,
    worker_payout_approved_at: days.at(-288, '11:20'),
    made: 300,
    changed: 290,
  });
  task(NOR, 'in-progress', 'regular', 'Approve the homepage photography', { for: [priya], due: 2, tag_ids: [6] });
  task(NOR, 'open', 'active', 'Tell the story of the trail finder', { for: [mara, priya], due: 20 });
  task(NOR, 'estimated', 'low', 'Prices on the website, yes or no', { needs_direction: true, estimate: 3 });
  task(NOR, 'reviewed', 'regular', 'Typeface licence for the new headings', { for: [priya], changed: 1, tag_ids: [6] });
  task(NOR, 'open', 'regular', 'Describe the open position', { made: 12, due: 10 });
  task(NOR, 'need-info', 'regular', 'Ask three clients for a sentence about us', { made: 47, changed: 46 });
  task(NOR, 'open', 'low', 'Page for people who look for a talk', { made: 130, changed: 130 });
  task(NOR, 'staging', 'regular', 'Contact form sends a copy to the writer', { for: [theo], changed: 4 });
  task(NOR, 'reopened', 'active', 'Menu covers the title on tablets', { for: [theo], changed: 2 });
  task(NOR, 'open', 'hold', 'Second language for the website', { made: 140, changed: 140 });
  task(NOR, 'in-progress', 'new', 'Answer the award jury', { made: 3, due: 3 });
  // Tickets to the support team.
  task(SUP, 'in-progress', 'urgent', 'An invoice stays open after its payment', {
    for: [lena],
    made: 2,
    category: 'bug',
  });
  task(SUP, 'closed', 'low', 'How do I change the colour of a client?', { for: [lena], made: 20, category: 'general' });

  return { tasks, taskUsers };
}
