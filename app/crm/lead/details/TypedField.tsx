/*
 * Draws one text field of a lead as an input or, given rows, as a text area. What is typed goes to
 * useTypedField, which holds it, saves it and reports a conflict or a refusal. This component adds
 * the handling of days and times that are only half entered: they stay in its own state and don't
 * reach the hook as a value.
 */
import { type ComponentProps, useId, useMemo, useState } from 'react';
import type { LeadTextField } from '#core/crm/saveLeadField.ts';
import type { Lead } from '#core/records/lead.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { FIELD_SIZE } from './fieldSize.ts';
import { useTypedField } from './useTypedField.ts';

interface TypedFieldProps
  extends
    Pick<ComponentProps<typeof TextInput>, 'type' | 'placeholder'>,
    Pick<ComponentProps<typeof FormField>, 'label' | 'hint' | 'className'> {
  readonly lead: Lead;
  readonly name: LeadTextField;
  /** Of a text with several lines. */
  readonly rows?: number;
  readonly suggestions?: readonly string[];
  /** Called when a save has left it typed. */
  readonly onLeft: () => void;
}

/** A text of a lead, saved on leaving its field. What is refused stays there and says why. */
export function TypedField({
  lead,
  name,
  type,
  placeholder,
  rows,
  suggestions,
  onLeft,
  className = '',
  ...field
}: TypedFieldProps) {
  // Ties the datalist to its input by an id that no other field on the page has.
  const listId = useId();
  const { stored, text, type: onType, save, conflict, notice } = useTypedField(lead, name, onLeft);
  const isMoment = type === 'date' || type === 'time';
  /** A day or time under way. It is no value yet, and would be taken for none. */
  const [part, setPart] = useState<string>();
  const [isWhole, setIsWhole] = useState(true);
  // An unfinished day or time goes before the notice of a refused save.
  const error = isWhole ? notice : `Enter the whole ${type}.`;
  const errors = useMemo(() => ({ [name]: error }), [name, error]);
  return (
    <FieldErrorsContext value={errors}>
      <div className={conflict ? 'col-span-full' : className}>
        <FormField {...field} name={name} value={part ?? text}>
          {(control) => {
            // Common to both controls. The input below overrides value and onBlur after the
            // spread, so that order matters. The text area gets no key handler: Enter starts a new
            // line there.
            const shared = { ...control, placeholder, value: text, onBlur: () => void save() };
            if (rows) {
              return (
                <TextArea
                  {...shared}
                  rows={rows}
                  className={`field-sizing-content max-h-60 ${FIELD_SIZE}`}
                  style={{ minHeight: rows * 20 + 16 }}
                  onChange={({ target }) => onType(target.value)}
                />
              );
            }
            return (
              <TextInput
                {...shared}
                value={part ?? text}
                type={type}
                list={suggestions && listId}
                autoComplete="off"
                className={FIELD_SIZE}
                onChange={({ target }) => {
                  // Browsers give '' as the value of a half-filled date and mark it invalid.
                  // `part` is then '', and as ?? passes over only null and undefined, the input is
                  // given '' and not the stored day, which would wipe what was begun.
                  const isPart = isMoment && !target.validity.valid;
                  // Typing takes the error back; it is judged again on leaving the field.
                  setIsWhole(true);
                  setPart(isPart ? target.value : undefined);
                  // For a half-entered day the hook gets the stored text. Given '' instead,
                  // leaving the field would save the day as cleared.
                  onType(isPart ? stored : target.value);
                }}
                onBlur={({ target }) => {
                  // Only days and times are judged by the browser's validity. For other types the
                  // answer is left to the save.
                  setIsWhole(!isMoment || target.validity.valid);
                  void save();
                }}
                onKeyDown={(event) => {
                  // A held key saves once, and an Enter that only confirms a composed character
                  // doesn't save at all.
                  if (event.key === 'Enter' && !event.repeat && !isComposing(event.nativeEvent)) void save();
                }}
              />
            );
          }}
        </FormField>
        {suggestions && (
          <datalist id={listId}>
            {suggestions.map((suggestion) => (
              <option key={suggestion}>{suggestion}</option>
            ))}
          </datalist>
        )}
        <TextConflict conflict={conflict} className="mt-2" />
      </div>
    </FieldErrorsContext>
  );
}
