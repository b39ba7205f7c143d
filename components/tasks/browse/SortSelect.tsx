/*
 * Offers the orders of a task list as a select box. The caller owns the order: `sort` picks the
 * option shown, and a change goes out through `onSort`.
 */
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

/**
 * `satisfies` makes the compiler demand a label for each `TaskSortKey`, so a new key can't be left
 * without a name here.
 */
const LABELS = {
  'sort-priority': 'Priority',
  'sort-user-asc': 'Assigned A-Z',
  'sort-user-desc': 'Assigned Z-A',
  'sort-newest': 'Newest',
  'sort-oldest': 'Oldest',
  'most-complete': 'Most Complete',
  'least-complete': 'Least Complete',
  'last-status-updated': 'Last Status Updated',
  'first-status-updated': 'Oldest Status Updated',
  'most-recently-updated': 'Most Recently Updated',
  'sort-project': 'Project',
  'sort-due-date': 'Due Date',
  'sort-activity': 'Activity',
} as const satisfies Record<TaskSortKey, string>;

interface SortSelectProps {
  readonly sort: string;
  readonly onSort: (sort: TaskSortKey) => void;
  /**
   * The options stand in the order of this list.
   */
  readonly offered: readonly TaskSortKey[];
  /** In place of the usual names. */
  readonly labels?: Partial<Readonly<Record<TaskSortKey, string>>>;
  readonly disabled?: boolean;
}

/** Also names orders that only the heads of the columns offer. */
export function SortSelect({ sort, onSort, offered, labels, disabled }: SortSelectProps) {
  // Later entries win, so `labels` replaces single names and leaves the rest. If `sort` isn't
  // offered, it gets an extra option at the top, since the select would otherwise have none that
  // matches its value; a key without a name reads Other.
  const names: ReadonlyMap<string, string> = new Map(Object.entries({ ...LABELS, ...labels }));
  return (
    <label className="inline-flex flex-none items-center gap-2 text-12 text-ink-3">
      <span className="max-md:sr-only">Sort By:</span>
      <SelectInput
        size="sm"
        className="field-sizing-content w-auto"
        value={sort}
        disabled={disabled}
        onChange={({ target }) => onSort(target.value as TaskSortKey)}
      >
        {!offered.some((key) => key === sort) && <option value={sort}>{names.get(sort) ?? 'Other'}</option>}
        {offered.map((key) => (
          <option key={key} value={key}>
            {names.get(key)}
          </option>
        ))}
      </SelectInput>
    </label>
  );
}
