import type { Task } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';

interface SelectAllProps {
  readonly selectedTasks: readonly Task['id'][];
  /** All that are loaded, with their sub-tasks. */
  readonly tasks: readonly ListedTask[];
  /** How many more there are, on further pages. */
  readonly unloaded: number;
  readonly onSelect: (taskIds: readonly Task['id'][]) => void;
}

/** Says of how many those are selected that are loaded. */
export function SelectAll({ selectedTasks, tasks, unloaded, onSelect }: SelectAllProps) {
  const { length: count } = selectedTasks;
  const isAll = count > 0 && count === tasks.length;
  return (
    <>
      <label className="flex flex-none items-center gap-2 text-13 font-medium whitespace-nowrap">
        <Checkbox
          checked={isAll}
          indeterminate={!isAll && count > 0}
          onChange={() => onSelect(isAll ? [] : tasks.map(({ id }) => id))}
        />
        {isAll ? 'Deselect All' : 'Select All'}
      </label>
      <span role="status" className="tlm-num flex-none text-12 text-ink-2 empty:hidden">
        {count > 0 && `${count.toLocaleString()} of ${(tasks.length + unloaded).toLocaleString()} selected`}
      </span>
    </>
  );
}
