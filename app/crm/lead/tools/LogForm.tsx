/*
 * Renders the form that logs what happened with a lead as an activity. Type, outcome, day and
 * reply aren't held in state here: they are read from `words.choices`, and each control writes
 * back through `choose`. ActivityForm gets the same `words` and hands its text field and save
 * button to the child function, which places them in the grid between the other controls.
 * `toActivity` turns the text and the choices into the fields of the activity, and leaves
 * `occurred_at` out when no day is chosen instead of sending an empty string.
 */
import { useId } from 'react';
import type { LeadOutcome } from '#core/records/lead.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { useFieldError } from '#ui/forms/fieldErrors.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useToday } from '#ui/hooks/useToday.ts';
import { ActivityForm } from '../activity/ActivityForm.tsx';
import { LOG_TYPES, outcomesOf } from '../activity/logTypes.ts';
import type { ActivityChoices, ActivityWords } from '../activity/useActivityWords.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface LogFormProps {
  readonly open: OpenLead;
  readonly words: ActivityWords;
}

/** Notes what happened with a lead. */
export function LogForm({ open, words }: LogFormProps) {
  // Each control passes `choose` just the fields it changes, such as `{ day }`, and counts on the
  // other choices staying as they are.
  const { choices, choose } = words;
  // The outcomes on offer depend on the type. With none, the outcome list isn't rendered and the
  // type spans both columns. Choosing a type also sets the outcome to '' in the same call;
  // otherwise an outcome that the new type doesn't offer could stay chosen out of sight and be
  // logged.
  const outcomes = outcomesOf(choices.type);
  return (
    <>
      <h2 className="mb-2 text-14 font-semibold">Log what happened</h2>
      <ActivityForm
        open={open}
        words={words}
        label="Log what happened"
        question="What happened?"
        emptyText="Say what happened"
        saveLabel="Log"
        className="grid grid-cols-[1fr_1.25fr] gap-1.5"
        toActivity={(body, { type, outcome, day, hasReplied }) => ({
          type,
          body,
          outcome,
          replied: hasReplied,
          ...(day && { occurred_at: day }),
        })}
      >
        {(text, save) => (
          <>
            <SelectInput
              size="sm"
              aria-label="Type"
              className={outcomes.length === 0 ? 'col-span-2' : ''}
              value={choices.type}
              onChange={({ target }) => choose({ type: target.value as ActivityChoices['type'], outcome: '' })}
            >
              {LOG_TYPES.map(({ type, label }) => (
                <option key={type} value={type}>
                  {label}
                </option>
              ))}
            </SelectInput>
            {outcomes.length > 0 && (
              <SelectInput
                size="sm"
                aria-label="Outcome"
                value={choices.outcome}
                onChange={({ target }) => choose({ outcome: target.value as LeadOutcome | '' })}
              >
                <option value="">How did it go?</option>
                {outcomes.map(({ outcome, label }) => (
                  <option key={outcome} value={outcome}>
                    {label}
                  </option>
                ))}
              </SelectInput>
            )}
            <div className="col-span-2">{text}</div>
            <div className="col-span-2 flex items-start gap-2">
              <Day value={choices.day} onChange={(day) => choose({ day })} />
              {save}
              <label className="flex min-h-8 items-center gap-2 whitespace-nowrap pointer-coarse:min-h-10">
                <Checkbox
                  checked={choices.hasReplied}
                  onChange={({ target }) => choose({ hasReplied: target.checked })}
                />
                They replied
              </label>
            </div>
          </>
        )}
      </ActivityForm>
    </>
  );
}

interface DayProps {
  /**
   * A day as a date input gives it, such as '2024-05-31', or '' for none.
   */
  readonly value: string;
  readonly onChange: (day: string) => void;
}

function Day({ value, onChange }: DayProps) {
  // Ties the error text to the input for screen readers. It is unique to each instance, so two
  // forms on a page don't mix up their errors.
  const id = useId();
  // The latest day that the picker offers, since what is logged here has already happened.
  const today = useToday();
  // The name matches the key that `toActivity` sends, as well as the input's `name` and the
  // `data-field` around it. Keep all of them the same when renaming. Without an error the input is
  // described by nothing.
  const error = useFieldError('occurred_at', value);
  return (
    <div data-field="occurred_at" className="min-w-0 flex-1">
      <TextInput
        type="date"
        className="px-2.5!"
        name="occurred_at"
        size="sm"
        aria-label="Date"
        aria-invalid={error !== undefined}
        aria-describedby={error && id}
        title="When did this happen? Leave blank for now."
        max={today}
        value={value}
        onChange={({ target }) => onChange(target.value)}
      />
      <FieldError id={id} text={error} />
    </div>
  );
}
