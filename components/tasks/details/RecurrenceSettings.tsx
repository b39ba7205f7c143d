/*
 * Draws the recurrence controls of one task, while the settings themselves stay with
 * useRecurrence, which supplies the current values, the error and the refusal. A choice from a
 * list goes out through choose together with whatever it implies for the other fields. The number
 * goes through type at each keystroke and through save when the field is left or Enter is pressed.
 * The chosen type, and below it the chosen schedule, decides which further controls are drawn. The
 * field error, the retry after a refused save and the history of the task's group follow
 * underneath.
 */
import { Repeat2 } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import type { Task } from '#core/records/task.ts';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { TaskData } from '../open/taskData.ts';
import { FIRST_CHOICES, intervalRange, NEVER, SCHEDULES, UNITS, WEEKDAYS } from './recurrence.ts';
import { RecurrenceHistory } from './RecurrenceHistory.tsx';
import { useRecurrence } from './useRecurrence.ts';

/**
 * The task's id and recurrence_group_id go on to the history, as does onOpenTask; the controls
 * themselves work on what useRecurrence makes of taskData.
 */
interface RecurrenceSettingsProps {
  readonly taskData: TaskData;
  readonly onOpenTask: (id: Task['id']) => void;
}

/** Has a task come again, some time after it is done or on a day of each month or week. Each change is saved at once. */
export function RecurrenceSettings({ taskData, onOpenTask }: RecurrenceSettingsProps) {
  const labelId = useId();
  // Ties the number field to its FieldError, so that a screen reader reads the message with the
  // field; the reference is set just while there is an error.
  const errorId = useId();
  const { current, error, isRefused, type, choose, save } = useRecurrence(taskData);
  // The interval is handled as text, so an emptied field can stay empty while somebody types. That
  // also keeps the weekday at index 0 apart from no weekday: "0" is a truthy string and selects
  // itself, whereas an empty interval falls back to "1".
  const { recurrence_type, recurrence_interval, recurrence_unit, recurrence_schedule } = current;
  const range = intervalRange(current);
  // Made once and placed into the wording of three branches: after completion, days from the end,
  // and day of the month. The branches exclude one another, so the field is on the page at most
  // once. Where intervalRange gives no range there is no field, and the range's two ends become
  // min and max.
  const number = range && (
    <TextInput
      type="number"
      size="sm"
      min={range[0]}
      max={range[1]}
      className="tlm-num w-20"
      aria-label="Interval"
      aria-invalid={error !== undefined}
      aria-describedby={error && errorId}
      value={recurrence_interval}
      onChange={(event) => type({ recurrence_interval: event.target.value })}
      onBlur={() => void save()}
      onKeyDown={(event) => event.key === 'Enter' && void save()}
    />
  );

  return (
    <section id="task-section-recurrence" aria-labelledby={labelId} className="grid gap-2">
      <h3 id={labelId} className="input-label mb-0">
        <Repeat2 className="tlm-i" />
        Recurrence
      </h3>
      <div className="flex flex-wrap items-center gap-2">
        <SelectInput
          size="sm"
          savesAtOnce
          className="w-auto"
          aria-labelledby={labelId}
          value={recurrence_type ?? 'none'}
          onChange={({ target }) =>
            choose(target.value === 'none' ? NEVER : FIRST_CHOICES[target.value as keyof typeof FIRST_CHOICES])
          }
        >
          <option value="none">None</option>
          <option value="after_completion">After completion</option>
          <option value="fixed_schedule">Fixed schedule</option>
        </SelectInput>
        {recurrence_type === 'after_completion' && (
          <>
            Every {number}
            <Choice
              label="Unit"
              value={recurrence_unit ?? 'days'}
              onChange={(unit) => choose({ recurrence_unit: unit as Task['recurrence_unit'] })}
            >
              {UNITS.map((unit) => (
                <option key={unit}>{unit}</option>
              ))}
            </Choice>
            after completion
          </>
        )}
        {recurrence_type === 'fixed_schedule' && (
          <>
            <Choice
              label="Schedule"
              value={recurrence_schedule ?? 'first_of_month'}
              onChange={(value) => {
                // The option values are the keys of SCHEDULES, so the lookup below finds an entry
                // for whichever one is chosen.
                const schedule = value as keyof typeof SCHEDULES;
                // All three fields change together because the interval is read differently under
                // each schedule. A 31 kept from a day of the month would match no weekday option,
                // so the schedule's own first value replaces it. The unit is cleared since it
                // belongs to recurrence after completion.
                choose({
                  recurrence_schedule: schedule,
                  recurrence_interval: SCHEDULES[schedule].first,
                  recurrence_unit: null,
                });
              }}
            >
              {Object.entries(SCHEDULES).map(([value, { label }]) => (
                <option key={value} value={value}>
                  {label}
                </option>
              ))}
            </Choice>
            {recurrence_schedule === 'days_from_end' && (
              <span className="inline-flex items-center gap-2">{number} days from end of month (0 = last day)</span>
            )}
            {recurrence_schedule === 'day_of_month' && (
              <span className="inline-flex items-center gap-2">Day {number} of each month</span>
            )}
            {recurrence_schedule === 'day_of_week' && (
              <Choice
                label="Weekday"
                value={recurrence_interval || '1'}
                onChange={(day) => choose({ recurrence_interval: day })}
              >
                {WEEKDAYS.map((day, index) => (
                  <option key={day} value={index}>
                    {day}
                  </option>
                ))}
              </Choice>
            )}
          </>
        )}
      </div>
      <FieldError id={errorId} text={error} />
      {isRefused && <FailureNotice onRetry={save}>These settings aren't saved yet.</FailureNotice>}
      <RecurrenceHistory taskId={taskData.id} groupId={taskData.recurrence_group_id} onOpenTask={onOpenTask} />
    </section>
  );
}

/**
 * Values travel as plain text in both directions; the callers narrow them to the type of their
 * field.
 */
interface ChoiceProps {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly children: ReactNode;
}

/**
 * The list used for unit, schedule and weekday. It unwraps the event, so a caller receives just
 * the chosen value, and it names the control through aria-label because no visible label stands
 * beside it.
 */
function Choice({ label, value, onChange, children }: ChoiceProps) {
  return (
    <SelectInput
      size="sm"
      savesAtOnce
      className="w-auto"
      aria-label={label}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    >
      {children}
    </SelectInput>
  );
}
