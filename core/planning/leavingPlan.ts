import { dayIn } from '../lib/time.ts';
import type { DayPlan, PlanEntry } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { moveBack, placeOf } from './dayPlan.ts';
import { loadPlanner, saveSteps, showStep } from './planner.ts';

interface Requests {
  underWay: number;
  /** What the plan lacks of those that are done. They say whether they change it. */
  readonly steps: (() => boolean)[];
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
  const planned = () => {
    const { planner } = store.now();
    return planner && { day: placeOf(id, planner.plan)?.day };
  };
  const before = planned(); // what moves by then has a newer day
  const leave = () => {
    const from = (before ?? planned())?.day;
    const to = placeOf(id, former)?.day;
    const isOutdated = from !== undefined && from !== day && from >= dayIn(0);
    return from !== to && (to !== undefined || isOutdated) && showStep(store, moveBack(id, from, former));
  };

  const requests = requestsOf.get(store) ?? { underWay: 0, steps: [], isPlanChanged: false };
  requestsOf.set(store, requests);
  requests.underWay++;
  const answer = await send();
  requests.underWay--;
  if (answer.success) requests.steps.push(leave);
  void changePlan(store, requests);
  return answer;
}

async function changePlan(store: AppStore, requests: Requests): Promise<void> {
  const isLast = requests.underWay === 0;
  if (isLast && requests.steps.length > 0 && !store.now().planner) await loadPlanner(store);
  if (isLast || store.now().planner) {
    for (const step of requests.steps.splice(0)) if (step()) requests.isPlanChanged = true;
  }
  if (requests.underWay > 0 || !requests.isPlanChanged) return;
  requests.isPlanChanged = false;
  await saveSteps(store);
}
