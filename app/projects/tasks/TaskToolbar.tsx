/*
 * Lays out the top row of the task area: whatever is passed as children, a dot that sorts by
 * priority, the list tools and the button for a new task. It holds no state: the dot goes through
 * view.filter, and the props it doesn't use itself pass on to ListTools.
 */
import { Plus } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { ListTools } from '#ui/browse/ListTools.tsx';
import { SortDot } from '#ui/browse/SortDot.tsx';
import type { TaskView } from './useTaskView.ts';

/**
 * isFiltered is left out because the toolbar works it out itself from the filters and the view.
 */
interface TaskToolbarProps extends Omit<ComponentProps<typeof ListTools>, 'isFiltered'> {
  readonly view: TaskView;
  readonly filters: TaskFilters;
  readonly onAddTask: () => void;
  /** What stands at its start. */
  readonly children: ReactNode;
}

export function TaskToolbar({
  view: { filter, isAll, done },
  filters,
  onAddTask,
  children,
  ...tools
}: TaskToolbarProps) {
  // A search or tag alone doesn't count here. isAll does, as it takes the place of filters.status
  // when tasks are loaded.
  const isFiltered = Boolean(filters.user || filters.status || isAll);
  return (
    <div className="tlm-scrollbar -mx-6 flex items-center gap-1 overflow-x-auto px-6 max-md:-mx-3 max-md:scroll-pr-11 max-md:px-3 *:flex-none">
      <div className="min-h-11 min-w-0 flex-1! max-md:min-w-fit">{children}</div>
      <span className="mx-1.5 inline-flex">
        <SortDot
          kind="priority"
          label="Sort by priority"
          isOn={filters.sort === 'sort-priority'}
          disabled={done !== undefined}
          onClick={() => filter({ sort: 'sort-priority' })}
        />
      </span>
      <ListTools {...tools} isFiltered={isFiltered} />
      <button type="button" className="tlm-btn btn-secondary ml-1" aria-label="Add task" onClick={onAddTask}>
        <Plus className="tlm-i" />
        <span className="max-md:hidden">Add task</span>
      </button>
    </div>
  );
}
