import { RefreshCw } from 'lucide-react';
import { SortSelect } from '#components/tasks/browse/SortSelect.tsx';
import { StatusSelect } from '#components/tasks/status/StatusSelect.tsx';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';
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
  const isDone = done !== undefined;
  return (
    <div
      role="group"
      aria-label="Filters"
      className="-mx-6 flex items-center gap-2 overflow-x-auto border-t border-line px-6 py-2 [scrollbar-width:none] max-md:-mx-3 max-md:px-3"
    >
      <PersonFilter user={filters.user} onChange={(user) => filter({ user })} />
      <StatusSelect
        size="sm"
        className={`w-auto flex-none ${filters.status ? 'is-filtering' : ''}`}
        status={filters.status}
        project={project}
        disabled={isDone || isAll}
        onChange={(status) => filter({ status })}
      />
      <button type="button" className="tlm-btn btn-ghost flex-none" aria-pressed={isDone} onClick={toggleDone}>
        Done
      </button>
      <SortSelect sort={filters.sort} offered={PROJECT_SORTS} disabled={isDone} onSort={(sort) => filter({ sort })} />
      {onResort && (
        <span className="flex-none md:hidden">
          <IconButton size="md" Icon={RefreshCw} label="Re-sort tasks" onClick={onResort} />
        </span>
      )}
      <SearchField
        className="w-55 flex-none"
        label="Search tasks"
        placeholder="Search tasks..."
        text={search.text}
        onChange={search.setText}
        onEnter={search.searchNow}
      />
      <ToggleSwitch
        className="flex-none"
        text="All"
        isChecked={isAll}
        disabled={isDone}
        onToggle={() => setIsAll(!isAll)}
      />
    </div>
  );
}
