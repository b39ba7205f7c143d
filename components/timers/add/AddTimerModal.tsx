/*
 * Shows the detailed form for a new timer and records it. The fields live in a draft that starts
 * from a blank timer and may be filled with what the short form has handed over. The inputs write
 * their changes into that draft; on saving, the fields are checked against the blank timer, turned
 * into a record and sent through `useAddTimer`, which then closes the dialog and reports the
 * result. The blank timer also serves as the measure for whether closing would lose anything.
 */
import { useId, useRef, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import { atThisTime, readTypedTime, toTypedTime } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { dayOf } from '../dayOf.ts';
import { DurationField } from '../form/DurationField.tsx';
import { TimerDetails } from '../form/TimerDetails.tsx';
import { findErrors } from '../form/timerErrors.ts';
import { TIMER_PARTS } from '../form/timerParts.ts';
import { TimerProjectButton } from '../form/TimerProjectButton.tsx';
import { TimerTaskSelect } from '../form/TimerTaskSelect.tsx';
import { CountedDay } from './CountedDay.tsx';
import { blankTimer, type NewTimerFields, toNewTimer } from './newTimerFields.ts';
import { useAddTimer } from './useAddTimer.ts';

interface AddTimerModalProps {
  /**
   * Goes to FadeOut alone; the dialog inside doesn't know it.
   */
  readonly isOpen: boolean;
  /** The day in view, "YYYY-MM-DD". */
  readonly day: string;
  readonly onClose: () => void;
  /** What was typed in the short form already. */
  readonly typed?: Partial<NewTimerFields>;
  /** What was sent from there without an answer. */
  readonly sent?: string | undefined;
  /** Gets what was recorded, after the dialog has closed. */
  readonly onAdded?: (timer: Timer) => void;
}

/** Records work that is done already, with everything that can be told of it. */
export function AddTimerModal({ isOpen, ...props }: AddTimerModalProps) {
  // The form's state sits in the inner component, below FadeOut, so it lives as long as that one
  // stays mounted and not as long as AddTimerModal does.
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <AddTimerDialog {...props} />
    </FadeOut>
  );
}

const DISCARD = {
  title: 'Discard timer?',
  message: 'You have unsaved timer details. Close without saving?',
  confirmLabel: 'Discard',
};

/**
 * Groups the fields under the names that the draft can use for them. Project, client and task form
 * one part because picking a project changes them in one go.
 */
const PARTS: readonly FormPart<NewTimerFields>[] = [
  {
    label: 'Project and task',
    fields: ['client_id', 'client_name', 'project_id', 'task'],
    // The task is optional, so without one the part has empty words.
    words: ({ task }) => task?.title ?? '',
  },
  ...TIMER_PARTS,
];

/**
 * Expects `typed` to hold a subset of the fields; what it leaves out comes from the blank timer.
 */
function AddTimerDialog({ day, onClose, typed, sent, onAdded }: Omit<AddTimerModalProps, 'isOpen'>) {
  const { company_users, userData } = useAppContext().state;
  const { isAdmin } = usePresentationMode();
  // The initializer runs once, so this stays the same object even if `userData` changes later. The
  // draft, the checks and `isChanged` have to compare with one and the same starting point.
  const [blank] = useState(() => blankTimer(userData));
  const [fields, change, draft] = useFormDraft('Add Timer', blank, { parts: PARTS, given: typed, sent });
  // Both switches narrow the lists on offer. They are kept out of `fields`, so flipping one
  // doesn't count as a change to the timer.
  const [activeProjectsOnly, setActiveProjectsOnly] = useState(true);
  const [activeTasksOnly, setActiveTasksOnly] = useState(true);
  // The dialog is told to close before `onAdded` runs, so whatever the caller opens or shows there
  // comes after the closing.
  const addTimer = useAddTimer(draft, (added) => {
    onClose();
    onAdded?.(added);
  });
  // Gets the first focus; the line about the day stands above it and is read as the dialog's
  // description instead.
  const projectField = useRef<HTMLButtonElement>(null);
  const today = useToday();
  const dayId = useId();
  // Undefined while the text can't be read as a time. The line about the day is left out then,
  // since there is no day to name.
  const startedAt = readTypedTime(fields.report_at);
  /** The short form has filled in the start by itself. */
  const isStartGiven = fields.report_at === typed?.report_at;

  // A select hands back a string while ids may be numbers, hence `sameId`. The ids of the company
  // user and of the user are set together so they can't name two people: choosing Theo in the
  // tests gives 1002 and 2. With no match both become ''.
  const chooseUser = (chosen: string) => {
    const person = company_users.find(({ id }) => sameId(id, chosen));
    change({ company_user_id: person?.id ?? '', user_id: person?.user_id ?? '' });
  };
  // Returns the errors without sending anything, or else the outcome of `addTimer`, for the dialog
  // to deal with.
  const save = async () => {
    const errors = findErrors(fields, blank);
    return errors ? { errors } : addTimer(toNewTimer(fields));
  };

  // A start that the short form supplied is compared as '', and notes by their trimmed text, so
  // neither alone makes the dialog ask before closing. A new project clears the task, which
  // belonged to the old one. An invoice duration of 0 is stored as null, the same as never
  // entered. Days are "YYYY-MM-DD" and sort as text: with today 2026-11-09, a view of 2026-11-06
  // is kept and one of 2026-11-12 becomes today.
  return (
    <FormDialog
      title="Add Timer"
      describedBy={dayId}
      className="@container w-[560px]"
      bodyClassName="tlm-scrollbar grid scroll-py-8 gap-4 overflow-y-auto px-6 pt-5 pb-6 *:min-w-0 @min-[420px]:grid-cols-2"
      initialFocus={projectField}
      isChanged={
        !isEqualObject({ ...fields, notes: fields.notes.trim(), ...(isStartGiven && { report_at: '' }) }, blank)
      }
      draft={draft}
      lossWords={DISCARD}
      onClose={onClose}
      save={save}
      failureText="Couldn't save the timer."
    >
      {startedAt !== undefined && (
        <CountedDay
          id={dayId}
          day={dayOf({ report_at: startedAt }) || today}
          dayInView={day < today ? day : today}
          onChoose={(chosen) => change({ report_at: toTypedTime(atThisTime(chosen)) })}
        />
      )}
      <div className="col-span-full">
        <InputLabel htmlFor="project_id" value="Project" />
        <TimerProjectButton
          ref={projectField}
          id="project_id"
          className="h-10 w-full justify-between rounded-control pr-4 pl-5 text-14"
          mostLetters={46}
          projectId={fields.project_id}
          activeOnly={activeProjectsOnly}
          onActiveToggle={() => setActiveProjectsOnly(!activeProjectsOnly)}
          onSelect={({ id, client_id, client_name }) =>
            change({ project_id: id, client_id, client_name, task: undefined })
          }
        />
      </div>
      <div className="col-span-full">
        <div className="flex items-start justify-between">
          <InputLabel htmlFor="task_id" value="Task" />
          <ToggleSwitch
            text="Active"
            className="-mt-0.5"
            isChecked={activeTasksOnly}
            onToggle={() => setActiveTasksOnly(!activeTasksOnly)}
          />
        </div>
        <TimerTaskSelect
          id="task_id"
          projectId={fields.project_id}
          value={fields.task}
          onChange={(task) => change({ task })}
          activeOnly={activeTasksOnly}
        />
      </div>
      <div className="col-span-full">
        <InputLabel htmlFor="company_user_id" value="User" />
        <SelectInput
          id="company_user_id"
          disabled={!isAdmin} // only who runs the company records the time of others
          value={fields.company_user_id}
          onChange={(event) => chooseUser(event.target.value)}
        >
          <option value="">Select User</option>
          {company_users.map(({ id, name }) => (
            <option key={id} value={id}>
              {name}
            </option>
          ))}
        </SelectInput>
      </div>
      <DurationField
        id="timer_duration"
        name="duration"
        label="Duration"
        value={fields.duration}
        onChange={(duration) => change({ duration })}
      />
      <DurationField
        id="timer_invoice_duration"
        name="invoice_duration"
        label="Invoice Duration"
        value={fields.invoice_duration ?? 0}
        onChange={(seconds) => change({ invoice_duration: seconds || null })}
      />
      <TimerDetails id="timer" fields={fields} onChange={change} />
    </FormDialog>
  );
}
