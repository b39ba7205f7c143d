import { dayIn } from '../lib/time.ts';
import type { DayPlan, PlanEntry } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { moveBack, placeOf } from './dayPlan.ts';
import { loadPlanner, saveSteps, showStep } from './planner.ts';

interface Requests {
  underWay: number;
  /** One of them has changed the plan, which is not saved yet. */
  isPlanChanged: boolean;
}

const requestsOf = new WeakMap<AppStore, Requests>();

/**
 * Sends another day of a task, or none. Once the server has that, the task comes off the plan, or it would stay where the
 * plan has it. `former` is the plan before a step that this undoes: the task goes back to its place there. Of many tasks at
 * once, the last one saves the plan.
 */
export async function leavingPlan<Answer extends ServiceResult<object>>(
  store: AppStore,
  id: PlanEntry['id'],
  day: string | null,
  send: () => Promise<Answer>,
  former: DayPlan = {},
): Promise<Answer> {
  const requests = requestsOf.get(store) ?? { underWay: 0, isPlanChanged: false };
  requestsOf.set(store, requests);
  const planned = () => {
    const { planner } = store.now();
    return planner && { day: placeOf(id, planner.plan)?.day };
  };
  const before = planned(); // what moves by then has a newer day

  const leave = async () => {
    if (!before) await loadPlanner(store);
    const from = (before ?? planned())?.day;
    const to = placeOf(id, former)?.day;
    const isOutdated = from !== undefined && from !== day && from >= dayIn(0);
    if (from === to || (!to && !isOutdated)) return;
    if (showStep(store, moveBack(id, from, former))) requests.isPlanChanged = true;
  };
  const end = async (isDone: boolean) => {
    if (isDone) await leave();
    requests.underWay--;
    if (requests.underWay > 0 || !requests.isPlanChanged) return;
    requests.isPlanChanged = false;
    await saveSteps(store);
  };

  requests.underWay++;
  const answer = await send();
  void end(answer.success);
  return answer;
}
