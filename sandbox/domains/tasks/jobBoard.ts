import { Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { isDone } from '../company/statuses.ts';
import { isDismissed } from './listings.ts';
import { changeTask } from './taskChanges.ts';
import { assignAlso, unassign } from './taskPeople.ts';
import { findTask, visibleTasks } from './tasks.ts';

/** Tasks that are offered to the team. */
export const jobBoard: Routes = {
  'POST job-board/listings/<taskId>/claim': {
    for: 'staff',
    answer(call) {
      const { records, me, clock } = call;
      const task = findTask(call.path.taskId, call);
      const claim = records.jobClaims.find((row) => row.task_id === task.id);
      if (claim?.company_user_id === me.id) return {};
      if (claim) {
        const { name } = records.companyUsers.find(({ id }) => id === claim.company_user_id)!;
        throw new Refusal(409, `${name} has taken this task.`);
      }
      if (task.status !== 'available') throw new Refusal(409, 'This task is not on the job board any more.');
      records.jobClaims.push({ task_id: task.id, company_user_id: me.id, claimed_at: serverTime(clock.now()) });
      assignAlso(task, [me.id], call);
      return {};
    },
  },

  // Back to the board.
  'DELETE job-board/listings/<taskId>/claim': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const task = findTask(call.path.taskId, call);
      const claim = records.jobClaims.find((row) => row.task_id === task.id);
      if (!claim) return {};
      if (claim.company_user_id !== me.id && me.user_role !== 'admin') {
        throw new Refusal(403, 'Only whoever took this task gives it back.');
      }
      records.jobClaims = records.jobClaims.filter((row) => row !== claim);
      unassign(task, [claim.company_user_id], call);
      if (task.status !== 'available') changeTask(task, { status: 'available' }, call);
      return {};
    },
  },

  // Hidden ones no longer count beside the entry of the navigation.
  'POST job-board/dismissals/<taskId>': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const task = findTask(call.path.taskId, call);
      if (!isDismissed(task, call)) records.jobDismissals.push({ task_id: task.id, company_user_id: me.id });
      return {};
    },
  },

  'DELETE job-board/dismissals/<taskId>': {
    for: 'staff',
    answer({ records, me, path }) {
      records.jobDismissals = records.jobDismissals.filter(
        (row) => row.task_id !== path.taskId || row.company_user_id !== me.id,
      );
      return {};
    },
  },

  // How many claimed tasks each person has still to finish.
  'GET job-board/claim-load': {
    for: 'staff',
    answer(call) {
      const { records } = call;
      const open = new Set(
        visibleTasks(call)
          .filter((task) => !isDone(task, records))
          .map(({ id }) => id),
      );
      const counts: Record<string, number> = {};
      for (const { task_id, company_user_id } of records.jobClaims) {
        if (open.has(task_id)) counts[company_user_id] = (counts[company_user_id] ?? 0) + 1;
      }
      return { counts };
    },
  },
};
