import { useCallback, useMemo, useRef, useState } from 'react';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';

interface Drag {
  readonly selects: boolean;
  readonly visited: Set<string>;
}

const idsOf = memoizeByList((tasks: readonly ListedTask[]) => new Set(tasks.map(({ id }) => id)));

/**
 * The tasks that somebody selects of the list in view, in the order of selecting. Whatever leaves the list is no longer
 * selected, so that nobody changes what is out of sight. `rows` is for the `TaskList` while tasks are being selected: a row
 * is ticked by key, by press, or by dragging on from another, which does to all what it did to the first.
 */
export function useTaskSelection() {
  const [chosen, setSelectedTasks] = useState<readonly string[]>([]);
  const selectedTasks = useSelect('tasks', (tasks) => chosen.filter((id) => idsOf(tasks).has(id)));
  const drag = useRef<Drag>(undefined);

  const set = useCallback(
    (taskId: string, isSelected: boolean) =>
      setSelectedTasks((before) => {
        if (before.includes(taskId) === isSelected) return before;
        return isSelected ? [...before, taskId] : before.filter((id) => id !== taskId);
      }),
    [],
  );

  const rows = useMemo(() => {
    const isSelected = (taskId: string) => selectedTasks.includes(taskId);
    return {
      selectedTasks,
      onTaskSelect: (taskId: string) => set(taskId, !isSelected(taskId)),
      onDragSelectStart: (taskId: string) => {
        drag.current = { selects: !isSelected(taskId), visited: new Set([taskId]) };
        window.addEventListener('mouseup', () => void (drag.current = undefined), { once: true });
        set(taskId, drag.current.selects);
      },
      onDragSelectEnter: (taskId: string) => {
        if (!drag.current || drag.current.visited.has(taskId)) return;
        drag.current.visited.add(taskId);
        set(taskId, drag.current.selects);
      },
    };
  }, [selectedTasks, set]);

  return { selectedTasks, setSelectedTasks, rows };
}
