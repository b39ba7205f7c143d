import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import type { StatusRow, Task } from '#core/records/task.ts';

export type TaskChoice = Pick<Task, 'id' | 'title'>;
type ListedTask = TaskChoice & Pick<Task, 'status'>;

interface TaskSearch {
  readonly typed: string;
  readonly activeOnly: boolean;
  /** The workflow of the company. */
  readonly statuses: readonly StatusRow[];
  readonly chosen: TaskChoice | undefined;
  /** The project's first tasks. */
  readonly listed: readonly ListedTask[] | undefined;
  /** What the server found. */
  readonly found: readonly ListedTask[] | undefined;
}

/**
 * The tasks to choose from: at once those known by then, with what the server finds after them, so that none moves away
 * under the pointer.
 */
export function taskChoices({
  typed,
  activeOnly,
  statuses,
  chosen,
  listed = [],
  found = [],
}: TaskSearch): readonly TaskChoice[] {
  const isOffered = ({ status }: ListedTask) => !activeOnly || !isDoneStatus(status, statuses);
  const offered = listed.filter(isOffered);
  const known = chosen && !holds(offered, chosen) ? [chosen, ...offered] : offered;
  const sought = typed.toLowerCase();
  const fitting = known.filter(({ title }) => title.toLowerCase().includes(sought));
  return [...fitting, ...found.filter((task) => isOffered(task) && !holds(fitting, task))];
}

const holds = (tasks: readonly TaskChoice[], task: TaskChoice) => tasks.some(({ id }) => sameId(id, task.id));
