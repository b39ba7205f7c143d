import { dayIn } from '../lib/time.ts';
import type { PlanEntry } from '../records/planning.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { moveFrom, placeOf } from './dayPlan.ts';
import { changePlan, loadPlanner } from './planner.ts';

/**
 * For a task that is about to get another day, or none: what this gives takes it off the plan once the server has that, or
 * it would stay where the plan has it.
 */
export function leavingPlan(store: AppStore, id: PlanEntry['id'], day: string | null): () => Promise<void> {
  const planned = () => {
    const { planner } = store.now();
    return planner && { day: placeOf(id, planner.plan)?.day };
  };
  const before = planned(); // what moves by then has a newer day
  return async () => {
    if (!before) await loadPlanner(store);
    const from = (before ?? planned())?.day;
    if (from !== undefined && from !== day && from >= dayIn(0)) await changePlan(store, moveFrom(id, from, undefined));
  };
}
