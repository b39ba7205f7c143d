/*
 * Answers owners with two lists of things that go wrong quietly. One holds the visible, unfinished
 * tasks with enough rows in `slips`, the most often moved first; the other holds contracts that
 * have used more than their limit. Both are worked out from the records on each request, and the
 * threshold goes along with them.
 */
import type { Call, Routes } from '../../call.ts';
import { isDone } from '../company/statuses.ts';
import { companyContracts, contractLimit, contractReader } from '../contracts/contracts.ts';
import { projectOf } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';

/** So many passed days, and a task counts as pushed. */
const SLIP_THRESHOLD = 3;

/** What drifts without anybody saying so. */
export const needsNoticing: Routes = {
  'GET needs-noticing': {
    for: 'owners',
    answer: (call) => ({ slipping: slipping(call), over_budget: overBudget(call), slip_threshold: SLIP_THRESHOLD }),
  },
};

function slipping(call: Call) {
  const { records } = call;
  return visibleTasks(call)
    .filter((task) => !isDone(task, records))
    .map((task) => {
      // Each slip row is one passed day, so the length of this list is the number of moves: two
      // rows stay below the threshold, three reach it.
      const days = records.slips.filter(({ task_id }) => task_id === task.id).map(({ scheduled_for }) => scheduled_for);
      return {
        task_id: task.id,
        title: task.title,
        times_moved: days.length,
        project_acronym: projectOf(task, records).project?.acronym ?? null,
        last_scheduled_for: days.sort().at(-1) ?? null,
      };
    })
    .filter(({ times_moved }) => times_moved >= SLIP_THRESHOLD)
    .sort((a, b) => b.times_moved - a.times_moved);
}

function overBudget(call: Call) {
  const read = contractReader(call);
  return companyContracts(call)
    .filter(({ status }) => !status || status === 'active')
    .map(read)
    .flatMap((contract) => {
      const { limit, used, unit } = contractLimit(contract);
      // No limit means nothing to exceed, and a contract used exactly to its limit is not listed
      // yet: 40 of 40 stays out, 41 of 40 is shown.
      if (!limit || used <= limit) return [];
      const shown = (amount: number) => (unit === '$' ? `$${amount.toLocaleString('en-US')}` : `${amount} h`);
      return [{ contract_id: contract.id, name: contract.name, label: `${shown(used)} of ${shown(limit)} used` }];
    });
}
