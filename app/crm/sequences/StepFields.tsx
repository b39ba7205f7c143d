/*
 * Renders one step of a sequence as a row of inputs, with buttons to move or remove it. It keeps
 * no state of its own: the values come from `row`, and each edit goes up as a partial change
 * together with the key of the row. Because the callbacks take that key, the parent can hand the
 * same functions to all rows, and `memo` can skip the rows whose props are unchanged. Clashes with
 * somebody else's edits appear below the fields and are settled through `onChoose`.
 */
import { ArrowDown, ArrowUp, X } from 'lucide-react';
import { memo, type MouseEvent } from 'react';
import { flushSync } from 'react-dom';
import { TIMES_OF_DAY } from '#core/lib/leads/timesOfDay.ts';
import type { Clash } from '#core/lib/mergeChanges.ts';
import type { LeadChannel, TimeOfDay } from '#core/records/lead.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { DayField } from './DayField.tsx';
import type { StepRow } from './mergeSteps.ts';
import { StepClash } from './StepClash.tsx';

/**
 * `satisfies` checks the entries against `LeadChannel` but keeps their literal types. The select
 * adds the step's own channel through a Set: “sms” leaves four options, while a stored channel
 * outside this list becomes a fifth, so it isn't lost from view.
 */
const CHANNELS = ['call', 'sms', 'whatsapp', 'email'] as const satisfies readonly LeadChannel[];
/**
 * The braces are literal text for the person to copy, not template expressions. Subject and
 * message share this hint; the voicemail has its own, as its placeholders differ.
 */
const FOR_MESSAGES = 'Use {name}, {sender}, {my_company}, {their_company}.';

interface StepFieldsProps {
  readonly row: StepRow;
  /** What the step before is called; none for the first one. */
  readonly before: string | undefined;
  /**
   * `memo` compares this by identity, so a step without clashes must get the same empty array each
   * time to be skipped.
   */
  readonly clashes: readonly Clash[];
  /**
   * Carries only the fields that changed, so the receiver has to merge them into the row.
   */
  readonly onChange: (key: StepRow['key'], changes: Partial<StepRow>) => void;
  /**
   * -1 moves the step up, 1 moves it down.
   */
  readonly onMove: (key: StepRow['key'], by: 1 | -1) => void;
  readonly onRemove: (key: StepRow['key']) => void;
  readonly onChoose: (clash: Clash, value: unknown) => void;
}

/** A step of a sequence under edit: when and how at the left, what at the right. */
export const StepFields = memo(function StepFields(props: StepFieldsProps) {
  const { row, before, clashes, onMove, onRemove, onChoose } = props;
  const { key, channel, label } = row;
  // Ties the changes to this row, so the inputs below name only their field.
  const change = (changes: Partial<StepRow>) => props.onChange(key, changes);
  // Returns a handler for one direction. The button is read from the event first, as React clears
  // `currentTarget` once the handler is done.
  const move = (by: 1 | -1) => (event: MouseEvent<HTMLElement>) => {
    const button = event.currentTarget;
    // Makes React apply the move to the page before the next line. With an ordinary, batched
    // update the focus would be set first and then lost as the row moves.
    flushSync(() => onMove(key, by));
    button.focus(); // a step that changes its place in the page loses it
  };
  // Builds the props that subject, message and voicemail have in common. A null text is shown as
  // an empty string, since React treats an input with a null value as uncontrolled. Emptying a
  // field by hand reports an empty string, not null.
  const text = (field: 'subject' | 'body' | 'voicemail_body', name: string, placeholder: string) => ({
    'aria-label': name,
    placeholder,
    value: row[field] ?? '',
    className: 'input-sm field-sizing-content max-h-50 w-full font-normal!',
    onChange: ({ target }: { readonly target: { readonly value: string } }) => change({ [field]: target.value }),
  });

  // The channel decides which texts can be edited: a call has a voicemail, an e-mail a subject and
  // a message, the others just a message. Switching it reports the channel alone, so nothing here
  // empties the texts that are no longer shown. The fallback box is missing if `before` is
  // undefined; a blank name keeps it, worded as “the step before”.
  return (
    <li className="relative grid gap-x-3 gap-y-2 border-t border-line py-3 @2xl:grid-cols-[300px_minmax(0,1fr)_auto] [&_.tlm-form-input]:px-2.5">
      <div className="grid grid-cols-[78px_1fr_1fr] items-center gap-1.5 self-start">
        <DayField offset={row.day_offset} onChange={(day_offset) => change({ day_offset })} />
        <SelectInput
          size="sm"
          aria-label="Time of day"
          value={row.time_of_day}
          onChange={({ target }) => change({ time_of_day: target.value as TimeOfDay })}
        >
          {TIMES_OF_DAY.map((time) => (
            <option key={time}>{time}</option>
          ))}
        </SelectInput>
        <SelectInput
          size="sm"
          aria-label="Channel"
          value={channel}
          onChange={({ target }) => change({ channel: target.value as LeadChannel })}
        >
          {[...new Set([...CHANNELS, channel])].map((one) => (
            <option key={one}>{one}</option>
          ))}
        </SelectInput>
      </div>
      <div className="flex min-w-0 flex-col gap-1.5">
        <TextInput
          size="sm"
          className="font-semibold"
          aria-label="What this step is"
          placeholder="What this step is"
          value={label}
          onChange={({ target }) => change({ label: target.value })}
        />
        {channel === 'email' && <TextInput size="sm" {...text('subject', 'Subject', `Subject. ${FOR_MESSAGES}`)} />}
        {channel === 'call' ? (
          <TextArea
            rows={2}
            {...text(
              'voicemail_body',
              'Voicemail',
              'If it goes to voicemail. Use {name}, {sender}, {my_company}, {headline}.',
            )}
          />
        ) : (
          <TextArea rows={2} {...text('body', 'Message', `Message. ${FOR_MESSAGES}`)} />
        )}
        <div className="flex flex-wrap gap-x-5 gap-y-1 text-12 text-ink-2 @max-2xl:pr-27">
          {before !== undefined && (
            <label className="flex min-w-0 items-start gap-2 py-0.5">
              <Checkbox checked={row.is_fallback} onChange={({ target }) => change({ is_fallback: target.checked })} />
              <span className="min-w-0 wrap-anywhere">
                Only if {before.trim() ? `“${before}”` : 'the step before'} gets no answer
              </span>
            </label>
          )}
          <label className="flex items-start gap-2 py-0.5">
            <Checkbox
              checked={row.requires_reply}
              onChange={({ target }) => change({ requires_reply: target.checked })}
            />
            Only if they have replied
          </label>
        </div>
        {clashes.map((clash) => (
          <StepClash
            key={clash.path.join()}
            clash={clash}
            value={row[clash.path.at(-1) as keyof StepRow]}
            onChoose={onChoose}
          />
        ))}
      </div>
      <div className="flex self-start @max-2xl:absolute @max-2xl:-right-2 @max-2xl:bottom-3">
        <IconButton Icon={ArrowUp} label="Move up" subject={label} onClick={move(-1)} />
        <IconButton Icon={ArrowDown} label="Move down" subject={label} onClick={move(1)} />
        <IconButton Icon={X} label="Remove step" subject={label} {...oncePerPress(() => onRemove(key))} />
      </div>
    </li>
  );
});
