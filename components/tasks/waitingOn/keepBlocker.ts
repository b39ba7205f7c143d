import type { Task, TaskBlocker } from '#core/records/task.ts';
import type { Contents } from '#core/store/createContents.ts';

/** Says to all that show a task whom it waits for; without a blocker, for nobody. */
export function keepBlocker(
  { setItemFn }: Pick<Contents, 'setItemFn'>,
  taskId: Task['id'],
  blocker: TaskBlocker | undefined,
): void {
  setItemFn('taskBlockers', (blockers) => {
    const others = Object.entries(blockers).filter(([id]) => id !== taskId);
    return Object.fromEntries(blocker ? [...others, [taskId, blocker]] : others);
  });
}
