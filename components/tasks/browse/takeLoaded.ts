import { isEqualObject } from '#core/lib/equality.ts';
import type { ListedTask } from '#core/store/state.ts';

type Tasks = readonly ListedTask[];

/**
 * The list in view as the server gives it, in its order. Whatever has changed, come or gone here since the request was
 * sent is newer than the answer. A task that is as it was stays the same record, so that its row isn't drawn again.
 */
export function takeLoaded(loaded: Tasks, now: Tasks, before: Tasks): Tasks {
  const current = byId(now);
  const former = byId(before);
  const taken = loaded.flatMap((task) => {
    const known = current.get(task.id);
    if (known !== former.get(task.id)) return known ?? [];
    return known && isEqualObject(known, task) ? known : task;
  });
  const ids = new Set(loaded.map(({ id }) => id));
  return [...now.filter(({ id }) => !former.has(id) && !ids.has(id)), ...taken];
}

const byId = (tasks: Tasks) => new Map(tasks.map((task) => [task.id, task]));
