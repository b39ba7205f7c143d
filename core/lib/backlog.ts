import type { Task } from '../records/task.ts';
import { comparePriority } from './taskOrder.ts';

type Placed = Pick<Task, 'id' | 'sort_order'>;

/** Where a task stands in its project's list. Those that nobody has put in order share one place, by their urgency. */
export const backlogPlace = ({ sort_order }: Pick<Task, 'sort_order'>): number => sort_order ?? 0;

/** For a project's list: by hand, then by urgency. */
export const compareBacklog = (
  one: Pick<Task, 'sort_order' | 'priority' | 'due_date'>,
  other: Pick<Task, 'sort_order' | 'priority' | 'due_date'>,
): number => backlogPlace(one) - backlogPlace(other) || comparePriority(one, other);

/**
 * Sorts the named tasks among the places that they hold: all others stay where they are. `tasks` come as they stand.
 * Gives the new places of those that need one, which are as few as possible.
 */
export function sortBacklog(tasks: readonly Placed[], order: readonly Task['id'][]): ReadonlyMap<Task['id'], number> {
  const byId = new Map(tasks.map((task) => [task.id, task]));
  const sorted = [...new Set(order)].flatMap((id) => byId.get(id) ?? []);
  const isNamed = new Set(sorted);
  let next = 0;
  const wanted = tasks.map((task) => (isNamed.has(task) ? sorted[next++]! : task));

  const places = new Map<Task['id'], number>();
  const last = wanted.findLastIndex((task, index) => task !== tasks[index]);
  const after = wanted[last + 1];
  let below = after ? backlogPlace(after) : Infinity;
  for (const task of wanted.slice(0, last + 1).toReversed()) {
    const own = backlogPlace(task);
    const place = own < below ? own : below - 1;
    if (place !== own) places.set(task.id, place);
    below = place;
  }
  return places;
}
