import { compareBacklog, sortBacklog } from '../lib/backlog.ts';
import type { Task, TaskPriority } from '../records/task.ts';

type Listed = Pick<Task, 'id' | 'sort_order' | 'priority' | 'due_date'>;

/** The tasks of a project in the order that people gave them by hand; the others by urgency. */
export const inBacklogOrder = <Row extends Listed>(tasks: readonly Row[]): readonly Row[] =>
  tasks.toSorted(compareBacklog);

export interface BacklogMove {
  readonly moved: Task['id'];
  /** What the moved task takes over from its new neighbour. */
  readonly priority?: TaskPriority;
  /** The tasks that change places, in their new order. They share the places that they held. */
  readonly order: readonly Task['id'][];
  /** Task id to its new `sort_order`. */
  readonly places: ReadonlyMap<Task['id'], number>;
}

/** Priorities that come with the place in the list; "new" and "hold" say something else. */
const PASSED_ON: readonly string[] = ['high', 'urgent', 'regular', 'active', 'low'];

/** Moves a task to the place of another one. `shown` is the backlog in its order, and may lack some of its tasks. */
export function moveInBacklog(shown: readonly Listed[], from: number, to: number): BacklogMove | undefined {
  const moved = shown[from];
  if (from === to || !moved || !shown[to]) return undefined;
  const next = shown.toSpliced(from, 1).toSpliced(to, 0, moved);
  const order = next.slice(Math.min(from, to), Math.max(from, to) + 1).map(({ id }) => id);
  const { priority } = next[to > 0 ? to - 1 : 1]!;
  return {
    moved: moved.id,
    ...(priority && priority !== moved.priority && PASSED_ON.includes(priority) && { priority }),
    order,
    places: sortBacklog(shown, order),
  };
}

/** The same tasks after a move. */
export function withMove<Row extends Listed>(
  tasks: readonly Row[],
  { moved, priority, places }: BacklogMove,
): readonly Row[] {
  return tasks.map((task) => {
    const sort_order = places.get(task.id);
    const urged = task.id === moved ? priority : undefined;
    if (sort_order === undefined && !urged) return task;
    return { ...task, ...(sort_order !== undefined && { sort_order }), ...(urged && { priority: urged }) };
  });
}
