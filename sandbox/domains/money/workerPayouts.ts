/*
 * Reports approved fixed payouts for finished tasks, grouped by worker. approvedPayouts turns the
 * company's tasks into payouts without regard to the filter; workerPayouts then narrows them by
 * period and project. Rows and totals come from the narrowed list, while the choice of projects
 * comes from the full one. Nothing is changed in the records.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import { isPayableStatus } from '#core/lib/statuses.ts';
import type { PaidTask, PayoutTotals, WorkerPayout } from '#core/records/moneyReports.ts';
import type { Project } from '#core/records/project.ts';
import type { Call } from '../../call.ts';
import { clockIn } from '../../zones.ts';
import { isDone } from '../company/statuses.ts';
import { assignedTo } from '../tasks/taskPeople.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { moneyZone, readMoneyPeriod } from './moneyPeriod.ts';

interface Answer {
  readonly rows: WorkerPayout[];
  readonly projects: Pick<Project, 'id' | 'name'>[];
  readonly totals: PayoutTotals;
}

interface Payout {
  readonly task: TaskRow;
  readonly workerId: number;
  /**
   * Neither null nor 0, as approvedPayouts drops tasks without a sum.
   */
  readonly amount: number;
  /** On the company's clocks, by which the days of the filter count. */
  readonly approvedAt: string;
}

/** What workers are owed for finished tasks with a payout of their own, once an owner has approved it. */
export function workerPayouts(call: Call): Answer {
  const { records, sent } = call;
  const { hasDay } = readMoneyPeriod(call);
  const all = approvedPayouts(call);
  // The day is cut from the company's clock time, not from the stored instant: an approval at
  // 03:00 UTC on May 1 counts for April 30 where clocks are four hours behind.
  const chosen = all.filter(
    ({ task, approvedAt }) =>
      hasDay(approvedAt.slice(0, 10)) && (!sent.project_id || task.project_id === sent.project_id),
  );
  const rows = [...groupBy(chosen, ({ workerId }) => workerId)].map(([company_user_id, payouts]): WorkerPayout => {
    // A worker whose records can't be found still gets a row, with null as the name, so that the
    // rows add up to the totals.
    const worker = records.companyUsers.find(({ id }) => id === company_user_id);
    return {
      company_user_id,
      worker_name: records.users.find(({ id }) => id === worker?.user_id)?.name ?? null,
      task_count: payouts.length,
      total_payout: addAmounts(payouts.map(({ amount }) => amount)),
      tasks: payouts.map(({ task, amount, approvedAt }): PaidTask => ({
        id: task.id,
        title: task.title,
        project_name: records.projects.find(({ id }) => id === task.project_id)?.name ?? null,
        approved_at: approvedAt,
        payout: amount,
      })),
    };
  });
  return {
    rows: rows.sort((a, b) => (a.worker_name ?? '').localeCompare(b.worker_name ?? '')),
    // Those of all payouts, so that another one can be chosen.
    projects: records.projects
      .filter(({ id }) => all.some(({ task }) => task.project_id === id))
      .map(({ id, name }) => ({ id, name })),
    totals: {
      workers: rows.length,
      task_count: chosen.length,
      total_payout: addAmounts(chosen.map(({ amount }) => amount)),
    },
  };
}

/** The latest first. */
function approvedPayouts(call: Call): Payout[] {
  const { records, me } = call;
  const zone = moneyZone(call);
  return records.tasks
    .flatMap((task): Payout[] => {
      // The payee is the one named on the task, else the first person assigned, else the task's
      // owner. With three people assigned and nobody named, the first gets the whole sum.
      const { worker_payout_approved_at: approved, worker_fixed_payout: amount, status } = task;
      // There is one payout, however many helped.
      const workerId = task.worker_payout_company_user_id ?? assignedTo(task, records)[0] ?? task.owner;
      // A deleted project takes its tasks along, but not what is owed for them.
      const project = records.projects.find(({ id }) => id === task.project_id);
      // A task with the same deletion time as its project went along with it and still counts; one
      // deleted at another time doesn't. This needs both to carry exactly the same value.
      const isDeleted = task.deleted_at !== null && task.deleted_at !== project?.deleted_at;
      const isOurs = task.owner_company_id === me.company_id && !isDeleted;
      // Either is enough: a payable status, or one that isDone accepts for this task.
      const isFinished = isPayableStatus(status) || isDone(task, records);
      // An empty list drops the task from the flatMap. Past this line the approval, the sum and
      // the worker are known to be set.
      if (!isOurs || !isFinished || !approved || !amount || !workerId) return [];
      return [{ task, workerId, amount, approvedAt: clockIn(zone, approved) }];
    })
    .sort((a, b) => b.approvedAt.localeCompare(a.approvedAt));
}
