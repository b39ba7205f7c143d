import { comparePriority } from '../lib/taskOrder.ts';
import type { Task, TaskPriority } from '../records/task.ts';

type Placed = Pick<Task, 'id' | 'sort_order' | 'priority' | 'due_date'>;

const placeOf = ({ sort_order }: Pick<Task, 'sort_order'>) => sort_order ?? 0;

/** The tasks of a project in the order that people gave them by hand; those that share a place by urgency. */
export const sortBacklog = <Listed extends Placed>(tasks: readonly Listed[]): readonly Listed[] =>
  tasks.toSorted((one, other) => placeOf(one) - placeOf(other) || comparePriority(one, other));

export interface BacklogMove {
  readonly moved: Task['id'];
  /** What the moved task takes over from its new neighbour. */
  readonly priority?: TaskPriority;
  /** The tasks that change places, in their new order. They share the places that they held. */
  readonly order: readonly Task['id'][];
  /** Task id to its new `sort_order`. */
  readonly places: ReadonlyMap<Task['id'], number>;
  /** Some shared a place, so that all got new ones here. Those of the server count tasks that this page doesn't know. */
  readonly isRenumbered: boolean;
}

/** Priorities that come with the place in the list; "new" and "hold" say something else. */
const PASSED_ON: readonly string[] = ['high', 'urgent', 'regular', 'active', 'low'];

/** Moves a task to the place of another one. `shown` is the backlog in its order, and may lack some of its tasks. */
export function moveInBacklog(shown: readonly Placed[], from: number, to: number): BacklogMove | undefined {
  const moved = shown[from];
  if (from === to || !moved || !shown[to]) return undefined;
  const next = shown.toSpliced(from, 1).toSpliced(to, 0, moved);
  const [first, last] = [Math.min(from, to), Math.max(from, to)];
  const changed = next.slice(first, last + 1);
  const isRenumbered = shown.slice(first, last + 2).some((task, at) => {
    const before = shown[first + at - 1];
    return before !== undefined && placeOf(before) >= placeOf(task);
  });
  const places = isRenumbered
    ? next.map(({ id }, place) => [id, place] as const)
    : changed.map(({ id }, at) => [id, placeOf(shown[first + at]!)] as const);

  const { priority } = next[to > 0 ? to - 1 : 1]!;
  return {
    moved: moved.id,
    ...(priority && priority !== moved.priority && PASSED_ON.includes(priority) && { priority }),
    order: changed.map(({ id }) => id),
    places: new Map(places),
    isRenumbered,
  };
}

/** The same tasks with their places after a move. */
export function withMove<Listed extends Placed>(
  tasks: readonly Listed[],
  { moved, priority, places }: BacklogMove,
): readonly Listed[] {
  return tasks.map((task) => {
    const sort_order = places.get(task.id) ?? task.sort_order;
    const isUrged = priority !== undefined && task.id === moved && task.priority !== priority;
    if (sort_order === task.sort_order && !isUrged) return task;
    return { ...task, sort_order, ...(isUrged && { priority }) };
  });
}
