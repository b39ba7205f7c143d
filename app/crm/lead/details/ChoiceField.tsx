/*
 * Draws a labelled select whose choices may stand for text, booleans or null. Options in the page
 * hold only text, so the picked index, not the option's text, leads back to the real value.
 */
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { FIELD_SIZE } from './fieldSize.ts';

interface ChoiceFieldProps<Value> {
  readonly name: string;
  readonly label: string;
  readonly value: Value;
  /**
   * Values must differ as text too: null and 'null' would get the same key and the same option
   * value.
   */
  readonly choices: readonly { readonly value: Value; readonly label: string }[];
  readonly onChoose: (value: Value) => void;
}

/** Something about a lead that is chosen, and saved at once. */
export function ChoiceField<Value extends string | boolean | null>({
  name,
  label,
  value,
  choices,
  onChoose,
}: ChoiceFieldProps<Value>) {
  // A server may know more of them: else the first one would stand there.
  const isOther = typeof value === 'string' && !choices.some((choice) => choice.value === value);
  // The extra option goes last, so the others keep their index. Drawing and picking must use this
  // same list, or an index would give the wrong value.
  const shown = isOther ? [...choices, { value, label: value }] : choices;
  return (
    <FormField name={name} label={label} value={value}>
      {(control) => (
        <SelectInput
          {...control}
          savesAtOnce
          className={FIELD_SIZE}
          value={String(value)}
          onChange={({ target }) => onChoose(shown[target.selectedIndex]!.value)}
        >
          {shown.map((choice) => (
            <option key={String(choice.value)} value={String(choice.value)}>
              {choice.label}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );
}
