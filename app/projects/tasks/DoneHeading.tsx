/*
 * Heads the finished tasks with a button for each status on offer and marks the chosen one. It
 * keeps no state: a press hands the value to `onChoose`, and the mark moves when the owner passes
 * the new `status`.
 */
import type { StatusRow } from '#core/records/task.ts';
import type { doneChoices } from './doneChoices.ts';

interface DoneHeadingProps {
  /**
   * Taken from what `doneChoices` returns, so a change of its shape shows up here when types are
   * checked.
   */
  readonly choices: ReturnType<typeof doneChoices>;
  readonly status: StatusRow['value'];
  readonly onChoose: (status: StatusRow['value']) => void;
}

/** A company may have many finished statuses: they go on in the next line. */
export function DoneHeading({ choices, status, onChoose }: DoneHeadingProps) {
  return (
    <div className="ml-8 flex min-h-11 items-baseline gap-4 py-3 max-md:ml-1">
      <h3 className="text-14 font-semibold">Done</h3>
      <div className="flex min-w-0 flex-wrap gap-x-4 gap-y-1 pointer-coarse:gap-y-5">
        {choices.map(({ value, title }) => (
          <button
            key={value}
            type="button"
            className={`tlm-target max-w-60 truncate text-13 ${value === status ? 'font-medium underline underline-offset-4' : 'text-ink-3 hover:text-ink'}`}
            aria-pressed={value === status}
            onClick={() => onChoose(value)}
          >
            {title}
          </button>
        ))}
      </div>
    </div>
  );
}
