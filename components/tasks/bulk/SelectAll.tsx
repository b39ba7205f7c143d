import type { Task } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';

interface SelectAllProps {
  readonly selectedTasks: readonly Task['id'][];
  /** All that are loaded, with their sub-tasks. */
  readonly tasks: readonly ListedTask[];
  readonly onSelect: (taskIds: readonly Task['id'][]) => void;
}

export function SelectAll({ selectedTasks, tasks, onSelect }: SelectAllProps) {
  const isAll = selectedTasks.length > 0 && selectedTasks.length === tasks.length;
  return (
    <label className="flex flex-none items-center gap-2 text-13 font-medium whitespace-nowrap">
      <Checkbox
        checked={isAll}
        indeterminate={!isAll && selectedTasks.length > 0}
        onChange={() => onSelect(isAll ? [] : tasks.map(({ id }) => id))}
      />
      {isAll ? 'Deselect All' : 'Select All'}
    </label>
  );
}
