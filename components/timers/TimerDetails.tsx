/*
 * Lays out the text fields, checkboxes, rates and times of a timer as controlled inputs that share
 * one set of values. It keeps no state: values come in through `fields`, and an edit goes out
 * through `onChange` as an object with just the changed key, so the parent has to merge it and
 * render again. Which times are faulty is decided outside and handed in. Presentation mode decides
 * which rates appear, and the fragment expects a grid around it because its blocks span columns.
 */
import type { ChangeEvent, ReactNode } from 'react';
import { Checkbox } from '../forms/Checkbox.tsx';
import { InputLabel } from '../forms/InputLabel.tsx';
import { TextArea } from '../forms/TextArea.tsx';
import { TextInput } from '../forms/TextInput.tsx';
import { usePresentationMode } from '../presentation/usePresentationMode.ts';
import { RateInput } from './RateInput.tsx';
import type { TimeField } from './unreadableTimes.ts';

/**
 * Takes in TimeField because the times are edited as plain text, through the same `text` helper as
 * the notes.
 */
type TextField = 'notes' | 'invoice_id' | 'invoice_notes' | 'admin_notes' | TimeField;
type RateField = 'user_rate' | 'client_rate';
/**
 * Derived from the rows of CHECKBOXES: a new row there makes a boolean of that name required in
 * TimerDetailFields.
 */
type Flag = (typeof CHECKBOXES)[number][0];

/** Texts as typed; times on the viewer's clock. */
export type TimerDetailFields = Readonly<Record<TextField | RateField, string>> & Readonly<Record<Flag, boolean>>;

interface TimerDetailsProps {
  /** Before the names of the fields: "<id>_notes". */
  readonly id: string;
  /**
   * A time stays a string here even while it is half typed, so the input can show exactly what was
   * entered.
   */
  readonly fields: TimerDetailFields;
  /**
   * Gets a part, never the whole set: ticking a box sends `{ is_billable: true }` and nothing
   * else. Replacing the fields with it would lose the rest.
   */
  readonly onChange: (changes: Partial<TimerDetailFields>) => void;
  /** Those that cannot be read as they are. */
  readonly faultyTimes: readonly TimeField[];
  /** The rate that holds while none is typed, and where it comes from. */
  readonly clientRateHint?: string;
  /** Stands before the rates. */
  readonly children?: ReactNode;
}

/**
 * The `as const` keeps the names as literals. Without it Flag would widen to string and
 * `fields[name]` would lose its check.
 */
const CHECKBOXES = [
  ['not_assigned_to_me', 'Show not assigned to me'],
  ['completed_closed', 'Show completed/closed'],
  ['is_billable', 'Is billable'],
] as const;

const TIMES = [
  ['report_at', 'Started At'],
  ['invoiced_at', 'Invoiced At'],
] as const;

/** What the forms of a timer tell of it beside the work and its length. They lay it out in their grid. */
export function TimerDetails({ id, fields, onChange, faultyTimes, clientRateHint, children }: TimerDetailsProps) {
  // The client rate needs an admin and no hiding; the user rate depends on `hideWorkerRates`
  // alone. A hidden rate keeps its value in `fields`, as nothing here clears it.
  const { isAdmin, hideClientRates, hideWorkerRates } = usePresentationMode();

  /** What a text field needs; its label is its placeholder, too. */
  const text = (name: TextField, label: string) => ({
    id: `${id}_${name}`,
    placeholder: label,
    value: fields[name],
    // The id joins prefix and name, so "timer" and "notes" give "timer_notes", which the label's
    // `htmlFor` must match.
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => onChange({ [name]: event.target.value }),
  });

  return (
    <>
      <div className="col-span-full">
        <InputLabel htmlFor={`${id}_notes`} value="Notes" />
        <TextArea rows={3} {...text('notes', 'Notes')} />
      </div>
      <div className="col-span-full">
        <InputLabel htmlFor={`${id}_invoice_id`} value="Invoice Number" />
        <TextInput {...text('invoice_id', 'Invoice Number')} />
      </div>
      <div className="col-span-full">
        <InputLabel htmlFor={`${id}_invoice_notes`} value="Invoice Notes" />
        <TextArea rows={2} {...text('invoice_notes', 'Invoice Notes')} />
      </div>
      <div className="col-span-full">
        <InputLabel htmlFor={`${id}_admin_notes`} value="Admin Notes" />
        <TextArea rows={2} {...text('admin_notes', 'Admin Notes')} />
      </div>
      <div className="col-span-full grid gap-x-4 gap-y-2 @min-[420px]:grid-cols-2">
        {CHECKBOXES.map(([name, label]) => (
          <label key={name} className="flex items-center gap-2">
            <Checkbox
              id={`${id}_${name}`}
              checked={fields[name]}
              onChange={(event) => onChange({ [name]: event.target.checked })}
            />
            {label}
          </label>
        ))}
      </div>
      {children}
      {isAdmin && !hideClientRates && (
        <RateInput
          id={`${id}_client_rate`}
          label="Client Rate"
          placeholder={clientRateHint}
          value={fields.client_rate}
          onChange={(client_rate) => onChange({ client_rate })}
        />
      )}
      {!hideWorkerRates && (
        <RateInput
          id={`${id}_user_rate`}
          label="User Rate"
          value={fields.user_rate}
          onChange={(user_rate) => onChange({ user_rate })}
        />
      )}
      {TIMES.map(([name, label]) => {
        // Ties input and hint together: the hint's id is the one in `aria-describedby`, which is
        // left undefined while there is no hint to point to.
        const isFaulty = faultyTimes.includes(name);
        return (
          <div key={name}>
            <InputLabel htmlFor={`${id}_${name}`} value={label} />
            <TextInput
              {...text(name, label)}
              aria-invalid={isFaulty}
              aria-describedby={isFaulty ? `${id}_${name}-fault` : undefined}
            />
            {isFaulty && (
              <span id={`${id}_${name}-fault`} className="tlm-hint is-error">
                Enter a time like 2026-11-12 09:30.
              </span>
            )}
          </div>
        );
      })}
    </>
  );
}
