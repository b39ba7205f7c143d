/*
 * Starts and ends the selecting of tasks, and sends one change for the whole selection. The
 * selection belongs to the parent: undefined means that nothing is being selected, an empty set
 * that selecting has begun. Both kinds of change, a day to plan for and a hold, go through change,
 * which runs them under useBulkRun and expects a map of refusals by task id. That map decides what
 * is selected afterwards, and the outcome of the run feeds the list of refused tasks below the
 * buttons.
 */
import { CirclePause, ListChecks, Moon, Star, X } from 'lucide-react';
import { type ReactNode, useContext, useRef, useState } from 'react';
import { RefusedTasks } from '#components/tasks/bulk/RefusedTasks.tsx';
import { useBulkRun } from '#components/tasks/bulk/useBulkRun.ts';
import { useChangeTasks } from '#components/tasks/bulk/useChangeTasks.ts';
import { beginOwnStep } from '#components/tasks/undo/beginOwnStep.ts';
import { changeMany, type Refusals } from '#core/api/changeMany.ts';
import { dayIn, readDay } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { planTask } from '#core/tasks/ownMarks.ts';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { SnoozeDays } from './SnoozeDays.tsx';

export type Selection = ReadonlySet<Task['id']>;

interface BulkToolsProps {
  /** None while no tasks are being selected. */
  readonly selected: Selection | undefined;
  /**
   * Called with an empty set to begin and with undefined to end, so a check for "is selecting"
   * must test for undefined and not for size.
   */
  readonly onChange: (selected: Selection | undefined) => void;
  /** Stands before them. */
  readonly children?: ReactNode;
}

/** Selects tasks, to plan them all or put them on hold. */
export function BulkTools({ selected, onChange, children }: BulkToolsProps) {
  const store = useContext(StoreContext)!;
  const changeTasks = useChangeTasks();
  const { isBusy, run, outcome, dismiss } = useBulkRun();
  const [isSnoozing, setIsSnoozing] = useState(false);
  // Handed to the dropdown as its trigger, since the menu is rendered beside the button and not
  // inside it.
  const snooze = useRef<HTMLButtonElement>(null);

  /** What is refused stays selected. */
  const change = (failure: string, send: (ids: readonly Task['id'][]) => Promise<Refusals>) =>
    void run([...selected!], async (ids) => {
      // run was given an array copied from the set at the press, so a later change of the
      // selection does not alter that array.
      const refusals = await send(ids);
      // The first refusal speaks for the others in the toast; with an empty map it is undefined.
      const [refused] = refusals.values();
      if (refused) toastFailure(refused, failure);
      // Without a refusal this passes undefined and selecting ends. If one of three tasks is
      // refused, the new set holds that one id and the toolbar reads "1 selected".
      onChange(refused && new Set(refusals.keys()));
      return refusals;
    });
  // Serves the star, with today, and the snooze menu, with the day picked there.
  const planFor = (day: string) =>
    change('Failed to snooze tasks', async (ids) => {
      // Stands before changeMany, while the store still has the plans from before this run.
      const offerUndo = beginOwnStep(store, ids);
      const refusals = await changeMany(ids, { alone: (id) => planTask(store, id, day) });
      offerUndo(refusals, (tasks) => `${tasks} snoozed to ${readDay(day)!.format('MMM D')}`);
      return refusals;
    });

  return (
    <StickyToolbar>
      <div className="flex flex-wrap items-center gap-x-2 gap-y-1 py-2">
        {children}
        <button
          type="button"
          className="tlm-btn btn-ghost"
          disabled={isBusy}
          onClick={() => onChange(selected ? undefined : new Set())}
        >
          {selected ? <X className="tlm-i" /> : <ListChecks className="tlm-i" />}
          {selected ? 'Cancel Bulk' : 'Bulk Edit'}
        </button>
        {selected && <span className="text-12 text-ink-2">{selected.size.toLocaleString()} selected</span>}
        {selected && selected.size > 0 && (
          <>
            <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={() => planFor(dayIn(0))}>
              <Star className="tlm-i" />
              Star for Today
            </button>
            <button
              type="button"
              className="tlm-btn btn-secondary"
              disabled={isBusy}
              onClick={() =>
                change('Failed to put on hold', (ids) =>
                  changeTasks(ids, { status: 'hold' }, (tasks) => `${tasks} put on hold`),
                )
              }
            >
              <CirclePause className="tlm-i" />
              Put on Hold
            </button>
            <button
              ref={snooze}
              type="button"
              className="tlm-btn btn-secondary"
              disabled={isBusy}
              aria-haspopup="dialog"
              aria-expanded={isSnoozing}
              onClick={() => setIsSnoozing(!isSnoozing)}
            >
              <Moon className="tlm-i" />
              Snooze…
            </button>
            <Dropdown isOpen={isSnoozing} label="Snooze" trigger={snooze} onClose={() => setIsSnoozing(false)}>
              <SnoozeDays
                onPick={(day) => {
                  // Closes the menu first, so that it does not stay open over the buttons while
                  // the run is under way.
                  setIsSnoozing(false);
                  planFor(day);
                }}
              />
            </Dropdown>
          </>
        )}
      </div>
      {outcome && <RefusedTasks outcome={outcome} onClose={dismiss} />}
    </StickyToolbar>
  );
}
