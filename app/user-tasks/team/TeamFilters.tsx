/*
 * Draws the row of filters for the team's tasks: sort order, status and search. It keeps nothing
 * itself: sort and status are read from the address, and a choice hands `change` just the key
 * concerned. The search box works on the view's own `search` object instead.
 */
import { SortSelect } from '#components/tasks/browse/SortSelect.tsx';
import { TaskSearch } from '#components/tasks/browse/TaskSearch.tsx';
import { StatusSelect } from '#components/tasks/status/StatusSelect.tsx';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { FilterBar } from '#ui/browse/FilterBar.tsx';
import type { TeamViewState } from './useTeamView.ts';

/** In the order of the menu. */
const SORTS = [
  'sort-priority',
  'sort-user-asc',
  'sort-user-desc',
  'sort-newest',
  'sort-oldest',
  'most-complete',
  'least-complete',
  'last-status-updated',
  'first-status-updated',
  'most-recently-updated',
  'sort-project',
  'sort-due-date',
] as const satisfies readonly TaskSortKey[];

/**
 * Renames two of the sorts on offer; the others get no label from here.
 */
const LABELS = { 'sort-user-asc': 'User Asc', 'sort-user-desc': 'User Desc' } as const;

interface TeamFiltersProps {
  readonly view: TeamViewState;
  /** For phones, where the list has no heads of columns. */
  readonly onResort: (() => void) | undefined;
}

/**
 * `onResort` comes in undefined while the order of the list is not outdated.
 */
export function TeamFilters({ view: { address, change, search }, onResort }: TeamFiltersProps) {
  return (
    <FilterBar className="pb-2">
      <SortSelect sort={address.sort} offered={SORTS} labels={LABELS} onSort={(sort) => change({ sort })} />
      <StatusSelect
        size="sm"
        className="field-sizing-content w-auto"
        status={address.status}
        onChange={(status) => change({ status })}
      />
      <TaskSearch search={search} onResort={onResort} />
    </FilterBar>
  );
}
