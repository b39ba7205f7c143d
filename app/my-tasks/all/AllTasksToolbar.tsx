import { CircleCheck, Compass, ListChecks, type LucideIcon } from 'lucide-react';
import { SortSelect } from '#components/tasks/browse/SortSelect.tsx';
import { TaskSearch } from '#components/tasks/browse/TaskSearch.tsx';
import { StatusSelect } from '#components/tasks/status/StatusSelect.tsx';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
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
  readonly isSelecting: boolean;
  readonly onSelectingToggle: () => void;
  /** For phones, where the list has no heads of columns. */
  readonly onResort: (() => void) | undefined;
}

export function AllTasksToolbar({ page, isSelecting, onSelectingToggle, onResort }: AllTasksToolbarProps) {
  const { address, change, search, limits, setLimits } = page;
  return (
    <div
      role="group"
      aria-label="Filters"
      className="-mx-6 flex items-center gap-2 overflow-x-auto px-6 py-2 [scrollbar-width:none] *:flex-none max-md:-mx-3 max-md:px-3"
    >
      <SortSelect sort={address.sort} offered={SORTS} onSort={(sort) => change({ sort })} />
      <StatusSelect
        size="sm"
        className="field-sizing-content w-auto"
        status={address.status}
        onChange={(status) => change({ status })}
      />
      <TaskSearch search={search} onResort={onResort} />
      <Toggle
        Icon={CircleCheck}
        label="Ready to work"
        hint="Show only tasks you can pick up now: open, not on hold, requirements clear, and not blocked."
        isOn={limits.isReadyToWork}
        onToggle={(isReadyToWork) => setLimits({ ...limits, isReadyToWork })}
      />
      <Toggle
        Icon={Compass}
        label="Needs direction"
        hint="Show only tasks flagged as needing direction: important, but the approach isn't clear yet."
        isOn={limits.needsDirection}
        onToggle={(needsDirection) => setLimits({ ...limits, needsDirection })}
      />
      <Toggle Icon={ListChecks} label="Bulk Edit" isOn={isSelecting} onToggle={onSelectingToggle} />
    </div>
  );
}

interface ToggleProps {
  readonly Icon: LucideIcon;
  readonly label: string;
  readonly hint?: string;
  readonly isOn: boolean;
  readonly onToggle: (isOn: boolean) => void;
}

function Toggle({ Icon, label, hint, isOn, onToggle }: ToggleProps) {
  return (
    <HoverTooltip text={hint}>
      <button type="button" className="tlm-btn btn-ghost" aria-pressed={isOn} onClick={() => onToggle(!isOn)}>
        <Icon className="tlm-i" />
        {label}
      </button>
    </HoverTooltip>
  );
}
