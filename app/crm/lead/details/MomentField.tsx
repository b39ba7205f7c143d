import { useMemo, useState } from 'react';
import { FieldErrorsContext } from '#ui/forms/fieldErrors.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { FIELD_SIZE } from './fieldSize.ts';

interface MomentFieldProps {
  readonly name: string;
  readonly label: string;
  readonly type: 'date' | 'time';
  /** "YYYY-MM-DD" or "HH:mm"; empty for none. */
  readonly value: string;
  /** Resolves to whether it is saved; if not, it stays as it was entered. */
  readonly onSave: (value: string) => Promise<boolean>;
}

/** A day or a time of a lead, saved on leaving its field. Half of one is no value: it would be taken for none. */
export function MomentField({ name, label, type, value, onSave }: MomentFieldProps) {
  const [chosen, setChosen] = useState<string>();
  const [isWhole, setIsWhole] = useState(true);
  const errors = useMemo(() => ({ [name]: isWhole ? undefined : `Enter the whole ${type}.` }), [name, type, isWhole]);
  return (
    <FieldErrorsContext value={errors}>
      <FormField name={name} label={label} value={chosen}>
        {(control) => (
          <TextInput
            {...control}
            type={type}
            className={FIELD_SIZE}
            value={chosen ?? value}
            onChange={({ target }) => setChosen(target.value)}
            onBlur={({ target }) => {
              setIsWhole(target.validity.valid);
              if (!target.validity.valid) return;
              setChosen(undefined);
              if (chosen === undefined || chosen === value) return;
              void onSave(chosen).then((isSaved) => isSaved || setChosen((now) => now ?? chosen));
            }}
          />
        )}
      </FormField>
    </FieldErrorsContext>
  );
}
