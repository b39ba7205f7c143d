/*
 * Offers the sort, status, search and limits of the task list, and the switch for bulk editing. It
 * keeps no state: each control shows a value from the page's state or the props and reports a
 * change back. Sort and status go through `change`, which is given just the key that differs,
 * while the limits are replaced as a whole.
 */
import { CircleCheck, Compass, ListChecks } from 'lucide-react';
import { SortSelect } from '#components/tasks/browse/SortSelect.tsx';
import { TaskSearch } from '#components/tasks/browse/TaskSearch.tsx';
import { StatusSelect } from '#components/tasks/status/StatusSelect.tsx';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { FilterBar } from '#ui/browse/FilterBar.tsx';
import { ToolToggle } from '../ToolToggle.tsx';
import type { MyTasksPageState } from '../useMyTasksPage.ts';

/** In the order of the menu. */
const SORTS = [
  'sort-activity',
  'sort-priority',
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

interface AllTasksToolbarProps {
  readonly page: MyTasksPageState;
  /**
   * Owned by the list's selection, not by the page's state, and therefore passed separately.
   */
  readonly isSelecting: boolean;
  /**
   * ToolToggle calls this with the new state, but the type takes no parameter, so the owner has to
   * flip `isSelecting` itself.
   */
  readonly onSelectingToggle: () => void;
  /** For phones, where the list has no heads of columns. */
  readonly onResort: (() => void) | undefined;
}

export function AllTasksToolbar({ page, isSelecting, onSelectingToggle, onResort }: AllTasksToolbarProps) {
  // Since `setLimits` gets a whole object, each toggle spreads the present limits first. With
  // "Needs direction" on, switching on "Ready to work" gives true for both; without the spread the
  // other limit would be lost. No toggle here passes a count, so none shows a badge.
  const { address, change, search, limits, setLimits } = page;
  return (
    <FilterBar>
      <SortSelect sort={address.sort} offered={SORTS} onSort={(sort) => change({ sort })} />
      <StatusSelect
        size="sm"
        className="field-sizing-content w-auto"
        status={address.status}
        onChange={(status) => change({ status })}
      />
      <TaskSearch search={search} onResort={onResort} />
      <ToolToggle
        hint="Show only tasks you can pick up now: open, not on hold, requirements clear, and not blocked."
        isOn={limits.isReadyToWork}
        onToggle={(isReadyToWork) => setLimits({ ...limits, isReadyToWork })}
      >
        <CircleCheck className="tlm-i" />
        Ready to work
      </ToolToggle>
      <ToolToggle
        hint="Show only tasks flagged as needing direction: important, but the approach isn't clear yet."
        isOn={limits.needsDirection}
        onToggle={(needsDirection) => setLimits({ ...limits, needsDirection })}
      >
        <Compass className="tlm-i" />
        Needs direction
      </ToolToggle>
      <ToolToggle isOn={isSelecting} onToggle={onSelectingToggle}>
        <ListChecks className="tlm-i" />
        Bulk Edit
      </ToolToggle>
    </FilterBar>
  );
}
