import type { Refusals } from '../api/changeMany.ts';
import type { Task } from '../records/task.ts';
import type { AppStore } from '../store/createAppStore.ts';
import type { ListedTask } from '../store/state.ts';

/** The list that was in view before a step. */
export interface FormerList {
  readonly listed: readonly ListedTask[];
  readonly tasksOf: string | undefined;
}

/** Puts tasks that have left the list in view back into their places there. What it returns takes refused ones out again. */
export function listAgain(
  store: AppStore,
  { listed, tasksOf }: FormerList,
  tasks: readonly Task[],
): (refusals: Refusals) => void {
  const places = new Map(listed.map(({ id }, at) => [id, at]));
  const there = new Set(store.now().tasks.map(({ id }) => id));
  const missing = store.now().tasksOf === tasksOf ? tasks.filter(({ id }) => places.has(id) && !there.has(id)) : [];
  if (missing.length === 0) return () => {};
  const placeOf = ({ id }: Task) => places.get(id) ?? -1;
  const sorted = missing.toSorted((one, other) => placeOf(one) - placeOf(other));
  store.setItemFn('tasks', (now) => {
    let at = 0; // of the next one to be put back; there may be thousands
    const rows = now.flatMap((row) => {
      const start = at;
      while (at < sorted.length && placeOf(sorted[at]!) < placeOf(row)) at++;
      return [...sorted.slice(start, at), row];
    });
    return [...rows, ...sorted.slice(at)];
  });
  const added = new Set(missing.map(({ id }) => id));
  return (refusals) => {
    const isOut = ({ id }: Task) => added.has(id) && refusals.has(id);
    store.setItemFn('tasks', (rows) => (rows.some(isOut) ? rows.filter((row) => !isOut(row)) : rows));
  };
}
