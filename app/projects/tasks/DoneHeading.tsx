const STATUSES = { completed: 'Completed', closed: 'Closed', deleted: 'Deleted' } as const;

/** How a task was done with. */
export type DoneStatus = keyof typeof STATUSES;

interface DoneHeadingProps {
  readonly status: DoneStatus;
  readonly onChoose: (status: DoneStatus) => void;
}

export function DoneHeading({ status, onChoose }: DoneHeadingProps) {
  return (
    <div className="ml-8 flex h-11 items-center gap-4 max-md:ml-1">
      <h3 className="text-14 font-semibold">Done</h3>
      {Object.entries(STATUSES).map(([value, label]) => (
        <button
          key={value}
          type="button"
          className={`tlm-target text-13 ${value === status ? 'font-medium underline underline-offset-4' : 'text-ink-3 hover:text-ink'}`}
          aria-pressed={value === status}
          onClick={() => onChoose(value as DoneStatus)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}
