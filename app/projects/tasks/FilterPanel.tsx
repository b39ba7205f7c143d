/*
 * Lays out the controls that narrow or sort a project's tasks. It holds no state of its own:
 * person, status and sort each send just their own field through `filter`, while search, "Done"
 * and "All" work through the rest of the view. The modes shut out some controls, as set by the
 * `disabled` props.
 */
import { SortSelect } from '#components/tasks/browse/SortSelect.tsx';
import { TaskSearch } from '#components/tasks/browse/TaskSearch.tsx';
import { StatusSelect } from '#components/tasks/status/StatusSelect.tsx';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { FilterBar } from '#ui/browse/FilterBar.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { PersonFilter } from './PersonFilter.tsx';
import { PROJECT_SORTS } from './projectSorts.ts';
import type { TaskView } from './useTaskView.ts';

interface FilterPanelProps {
  readonly view: TaskView;
  readonly filters: TaskFilters;
  /** For phones, where the list has no heads of columns. */
  readonly onResort: (() => void) | undefined;
}

export function FilterPanel({
  view: { filter, search, done, toggleDone, isAll, setIsAll },
  filters,
  onResort,
}: FilterPanelProps) {
  const project = useSelect('selectedProject', (selected) => selected);
  // `done` is undefined while the open tasks are shown. Otherwise status, sort and "All" are
  // disabled; with "All" alone, just the status is.
  const isDone = done !== undefined;
  return (
    <FilterBar className="border-t border-line py-2">
      <PersonFilter user={filters.user} onChange={(user) => filter({ user })} />
      <StatusSelect
        size="sm"
        className={`w-auto ${filters.status ? 'is-filtering' : ''}`}
        status={filters.status}
        project={project}
        disabled={isDone || isAll}
        onChange={(status) => filter({ status })}
      />
      <button type="button" className="tlm-btn btn-ghost" aria-pressed={isDone} onClick={toggleDone}>
        Done
      </button>
      <SortSelect sort={filters.sort} offered={PROJECT_SORTS} disabled={isDone} onSort={(sort) => filter({ sort })} />
      <TaskSearch search={search} onResort={onResort} />
      <ToggleSwitch text="All" isChecked={isAll} disabled={isDone} onToggle={() => setIsAll(!isAll)} />
    </FilterBar>
  );
}
