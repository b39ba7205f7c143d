/*
 * Draws the row of heads above a task list, where a press asks the caller for another order. No
 * order is kept here: `sort` comes in and decides which head is marked and what it says, and
 * `onSort` hands the wanted key back. Heads with two directions are built by `head`, while
 * priority, activity, project and due date know just one key and send the same one again on a
 * second press. The row is hidden on narrow screens.
 */
import { CalendarDays, RefreshCw } from 'lucide-react';
import type { ReactNode } from 'react';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { SortDot } from '#ui/browse/SortDot.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ColumnHeadsProps {
  /**
   * A plain string, so an order that no head stands for is allowed: then none is marked, and the
   * heads show their neutral labels.
   */
  readonly sort: string;
  readonly onSort: (sort: TaskSortKey) => void;
  /** The order is fixed. */
  readonly disabled?: boolean;
  /** Loads the list again. Given only while changed tasks may be in the wrong place: its button shows then. */
  readonly onResort?: (() => void) | undefined;
  /** For tasks of many projects. */
  readonly showProject?: boolean;
  /** For lists that can follow what happens on their tasks. */
  readonly showActivity?: boolean;
  /** Rows offer their tasks, and show no status. */
  readonly isJobBoard?: boolean;
  /** Beside the head of the titles: how many there are, a search. */
  readonly children?: ReactNode;
}

/** The heads of the columns of task rows, which also order the list. */
export function ColumnHeads({
  sort,
  onSort,
  disabled = false,
  onResort,
  showProject = false,
  showActivity = false,
  isJobBoard = false,
  children,
}: ColumnHeadsProps) {
  // Goes to one of two spots below: into the first column, or, when the activity dot takes that
  // column, out to the left of the row. Without `onResort` the spot renders empty, and the other
  // columns stay where they are.
  const resort = onResort && <IconButton Icon={RefreshCw} label="Re-sort tasks" onClick={onResort} />;
  /** Sorts by the first one; a press on the head in force turns it round. */
  const head = (
    [first, firstLabel]: readonly [TaskSortKey, string],
    [other, otherLabel]: readonly [TaskSortKey, string],
    label: ReactNode,
  ) => {
    // Either direction marks the head, so `aria-pressed` stays true when the order is turned
    // round; the label tells which one is in force.
    const isOn = sort === first || sort === other;
    // With 'sort-newest' and 'sort-oldest' as the pair, a press under 'sort-newest' asks for
    // 'sort-oldest'; under 'sort-oldest', or an unrelated order such as 'sort-priority', it asks
    // for 'sort-newest'. The neutral `label` shows only while neither is in force.
    return (
      <button
        type="button"
        className={`group tlm-target hover:text-ink ${isOn ? 'text-primary-ink' : ''}`}
        aria-pressed={isOn}
        disabled={disabled}
        onClick={() => onSort(sort === first ? other : first)}
      >
        {sort === first ? firstLabel : sort === other ? otherLabel : label}
      </button>
    );
  };
  // The title column takes the space that the fixed widths leave. Its neutral label changes from
  // Task to Newest under the pointer, to tell what a press would do, but not while `disabled`, as
  // `group-enabled` guards both classes. On a job board the people and status heads become plain
  // text, so those orders can't be asked for here.
  return (
    <div className="relative mt-1 ml-8 flex h-9 items-center gap-3 px-[13px] text-12 font-medium text-ink-3 max-md:hidden">
      {showActivity && <span className="absolute -left-7.5">{resort}</span>}
      <span className="flex w-8 flex-none justify-center">
        {showActivity ? (
          <SortDot
            kind="activity"
            label="Sort by Activity"
            isSmall
            isOn={sort === 'sort-activity'}
            disabled={disabled}
            onClick={() => onSort('sort-activity')}
          />
        ) : (
          resort
        )}
      </span>
      <span className="flex w-3 flex-none justify-center">
        <SortDot
          kind="priority"
          label={showActivity ? 'Sort by Priority' : 'Sort by priority'}
          isSmall
          isOn={sort === 'sort-priority'}
          disabled={disabled}
          onClick={() => onSort('sort-priority')}
        />
      </span>
      {showProject && (
        <button
          type="button"
          className={`tlm-target w-task-project flex-none text-left hover:text-ink ${sort === 'sort-project' ? 'text-primary-ink' : ''}`}
          aria-pressed={sort === 'sort-project'}
          disabled={disabled}
          onClick={() => onSort('sort-project')}
        >
          Project
        </button>
      )}
      <span className="flex min-w-0 flex-1 items-center gap-1.5">
        {head(
          ['sort-newest', 'Newest'],
          ['sort-oldest', 'Oldest'],
          <>
            <span className="group-enabled:group-hover:hidden">Task</span>
            <span className="hidden group-enabled:group-hover:inline">Newest</span>
          </>,
        )}
        {children}
      </span>
      <span className="w-6 flex-none" />
      <span className="flex w-task-people flex-none items-center justify-between">
        <HoverTooltip text="Sort by Due Date" className="inline-flex">
          <button
            type="button"
            className={`tlm-btn btn-ghost btn-icon btn-sm ${sort === 'sort-due-date' ? '' : 'text-ink-3'}`}
            aria-label="Sort by Due Date"
            aria-pressed={sort === 'sort-due-date'}
            disabled={disabled}
            onClick={() => onSort('sort-due-date')}
          >
            <CalendarDays className="tlm-i tlm-i-14" />
          </button>
        </HoverTooltip>
        {isJobBoard ? (
          'Assign'
        ) : (
          <HoverTooltip text="Sort by Assigned User">
            {head(['sort-user-asc', 'A-Z'], ['sort-user-desc', 'Z-A'], 'Assigned')}
          </HoverTooltip>
        )}
      </span>
      <span className="w-task-status flex-none pl-2.5">
        {isJobBoard
          ? 'Actions'
          : head(['most-complete', 'Most Complete'], ['least-complete', 'Least Complete'], 'Status')}
      </span>
      <span className="w-task-note flex-none pl-2">Note</span>
    </div>
  );
}
