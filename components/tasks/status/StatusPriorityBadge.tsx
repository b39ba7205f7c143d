import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { QUICK_PRIORITIES } from '#core/lib/priorities.ts';
import { DEFAULT_TASK_STATUSES } from '#core/lib/statuses.ts';
import { useSelect } from '#core/store/useAppContext.ts';

const ROWS: readonly { readonly value: string; readonly color: string }[] = [
  ...QUICK_PRIORITIES,
  ...DEFAULT_TASK_STATUSES,
];

/** A support ticket's priority or status in its colour, or the number of what is unread on the corner of what it lies in. */
export function StatusPriorityBadge({ value }: { readonly value: string | number | null | undefined }) {
  const isDark = useSelect('dark', Boolean);
  const row = ROWS.find((candidate) => candidate.value === value);
  if (row) {
    const color = readableInk(row.color, lightenColor(row.color, 0.875, isDark));
    return (
      <span
        className="rounded-[5px] px-[5px] text-10 whitespace-nowrap"
        style={{ color, backgroundColor: `${row.color}20` }}
      >
        {row.value}
      </span>
    );
  }
  if (typeof value !== 'number' || !(value > 0)) return null;
  return (
    <span className="absolute -top-[5px] -right-[5px] grid h-5 min-w-5 place-items-center rounded-full bg-danger px-1 text-13 text-white">
      {value}
    </span>
  );
}
