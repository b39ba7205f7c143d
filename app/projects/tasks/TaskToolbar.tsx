import { ListChecks, Plus, SlidersHorizontal } from 'lucide-react';
import type { ReactNode } from 'react';
import { SortDot } from '#components/tasks/browse/SortDot.tsx';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import type { TaskView } from './useTaskView.ts';

interface TaskToolbarProps {
  readonly view: TaskView;
  readonly filters: TaskFilters;
  readonly isFilterOpen: boolean;
  readonly onFilterToggle: () => void;
  readonly isSelecting: boolean;
  readonly onSelectingToggle: () => void;
  readonly onAddTask: () => void;
  /** What stands at its start. */
  readonly children: ReactNode;
}

export function TaskToolbar({
  view: { filter, isAll, done },
  filters,
  isFilterOpen,
  onFilterToggle,
  isSelecting,
  onSelectingToggle,
  onAddTask,
  children,
}: TaskToolbarProps) {
  const isFiltered = Boolean(filters.user || filters.status || isAll);
  return (
    <div className="-mx-6 flex items-center gap-1 overflow-x-auto px-6 [scrollbar-width:none] max-md:-mx-3 max-md:px-3 *:flex-none">
      <div className="h-11 min-w-0 flex-1! max-md:min-w-fit">{children}</div>
      <span className="mx-1.5 inline-flex">
        <SortDot
          kind="priority"
          label="Sort by priority"
          isOn={filters.sort === 'sort-priority'}
          disabled={done !== undefined}
          onClick={() => filter({ sort: 'sort-priority' })}
        />
      </span>
      <button
        type="button"
        className="tlm-btn btn-ghost relative"
        aria-label="Filters"
        aria-pressed={isFilterOpen || isFiltered}
        aria-expanded={isFilterOpen}
        onClick={onFilterToggle}
      >
        <SlidersHorizontal className="tlm-i" />
        <span className="max-md:hidden">Filters</span>
        {isFiltered && <i className="absolute top-1 right-1 size-1.5 rounded-full bg-primary-ink" />}
      </button>
      <button
        type="button"
        className="tlm-btn btn-ghost"
        aria-label="Bulk Edit"
        aria-pressed={isSelecting}
        onClick={onSelectingToggle}
      >
        <ListChecks className="tlm-i" />
        <span className="max-md:hidden">Bulk Edit</span>
      </button>
      <button type="button" className="tlm-btn btn-secondary ml-1" aria-label="Add task" onClick={onAddTask}>
        <Plus className="tlm-i" />
        <span className="max-md:hidden">Add task</span>
      </button>
    </div>
  );
}
