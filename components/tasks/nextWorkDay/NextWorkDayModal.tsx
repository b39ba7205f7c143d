/*
 * Lets a person pick the day on which they go on with a task, and writes it to their own row. The
 * outer component holds only the choice, outside the fading part, so that it is still there at the
 * next opening. The form within holds the typed date and begins again with today. Saving takes the
 * row from the store at that moment, sends the day and closes the dialog whether or not the day
 * was accepted.
 */
import { useContext, useId, useRef, useState } from 'react';
import type { TaskUser } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { markTask } from '#core/tasks/ownMarks.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { RadioInput } from '#ui/forms/RadioInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { NEXT_WORK_DAYS, type NextWorkDay } from './nextWorkDays.ts';

interface NextWorkDayModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** The person's own row of the task. */
  readonly taskUserId: TaskUser['id'] | undefined;
}

/**
 * `Object.entries` types its keys as plain strings, hence the cast. The options appear in the
 * order in which `NEXT_WORK_DAYS` lists them.
 */
const OPTIONS = Object.entries(NEXT_WORK_DAYS) as readonly [NextWorkDay, (typeof NEXT_WORK_DAYS)[NextWorkDay]][];

/** Asks when the person goes on with a task that they have taken off today's plan. It offers the last choice again. */
export default function NextWorkDayModal({ isOpen, onClose, taskUserId }: NextWorkDayModalProps) {
  const [choice, setChoice] = useState<NextWorkDay>();
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <DayForm choice={choice} onChoose={setChoice} onClose={onClose} taskUserId={taskUserId} />
    </FadeOut>
  );
}

interface DayFormProps extends Omit<NextWorkDayModalProps, 'isOpen'> {
  readonly choice: NextWorkDay | undefined;
  readonly onChoose: (choice: NextWorkDay) => void;
}

function DayForm({ choice, onChoose, onClose, taskUserId }: DayFormProps) {
  const store = useContext(StoreContext)!;
  const id = useId();
  const firstOption = useRef<HTMLInputElement>(null);
  // The function itself is handed to `useState`, so today is read once, as the form mounts. The
  // limit stays put if midnight passes while the dialog is open.
  const [earliest] = useState(NEXT_WORK_DAYS.snooze_custom.day);
  const [customDay, setCustomDay] = useState(earliest);
  const isCustom = choice === 'snooze_custom';

  // Without a choice or a row it returns early and leaves the dialog open. Tomorrow and Next
  // Monday are counted at the press of the button, not at the opening: a dialog opened on the 11th
  // and saved after midnight sends the 13th for Tomorrow.
  const save = async () => {
    const row = store.now().taskUsers.find((one) => one.id === taskUserId);
    if (!choice || !row) return;
    const answer = await markTask(store, row, 'next_work_day', isCustom ? customDay : NEXT_WORK_DAYS[choice].day());
    if (!answer.success) toastFailure(answer, 'Failed to update next workday');
    onClose();
  };

  // Dates written as YYYY-MM-DD sort as text in the order of the calendar, so a plain comparison
  // finds a day before `earliest`. A cleared field is the empty text, which sorts before any date
  // and so blocks saving too.
  return (
    <FormDialog
      title="Select next work day"
      className="w-96"
      isChanged={false}
      onClose={onClose}
      save={save}
      saveLabel="Update"
      canSave={choice !== undefined && (!isCustom || customDay >= earliest)}
      initialFocus={firstOption}
    >
      <div role="radiogroup" aria-label="Next work day" className="grid gap-1">
        {OPTIONS.map(([value, { label }]) => (
          <div key={value} className="flex min-h-8 items-center gap-2 pointer-coarse:min-h-10">
            <RadioInput
              ref={value === (choice ?? 'snooze_tomorrow') ? firstOption : undefined}
              id={id + value}
              name={id}
              checked={value === choice}
              onChange={() => onChoose(value)}
            />
            <InputLabel htmlFor={id + value} value={label} className="mb-0 flex-1" />
          </div>
        ))}
        <TextInput
          type="date"
          size="sm"
          className="ml-6 w-44"
          placeholder="Custom Date"
          aria-label="Custom Date"
          min={earliest}
          disabled={!isCustom}
          value={customDay}
          onChange={(event) => setCustomDay(event.target.value)}
        />
      </div>
    </FormDialog>
  );
}
