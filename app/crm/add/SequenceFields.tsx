import type { Cadence } from '#core/records/lead.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { NewLeadForm } from './newLeadForm.ts';

interface SequenceFieldsProps {
  readonly sequences: readonly Cadence[];
  readonly form: NewLeadForm;
  readonly onChange: (changes: Partial<NewLeadForm>) => void;
}

/** On which sequence a new lead begins, and where. */
export function SequenceFields({ sequences, form: { cadence_id, cadence_day }, onChange }: SequenceFieldsProps) {
  const chosen = sequences.find(({ id }) => String(id) === cadence_id);
  return (
    <div className="grid grid-cols-[minmax(0,1fr)_80px] gap-4 border-t border-line pt-3.5 md:grid-cols-[minmax(0,1fr)_80px_minmax(0,1.2fr)]">
      <FormField name="cadence_id" label="Sequence" value={cadence_id}>
        {(control) => (
          <SelectInput
            {...control}
            value={cadence_id}
            onChange={({ target }) => onChange({ cadence_id: target.value })}
          >
            <option value="">None</option>
            {sequences.map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </SelectInput>
        )}
      </FormField>
      {chosen && (
        <>
          <FormField name="cadence_day" label="Day" value={cadence_day}>
            {(control) => (
              <TextInput
                {...control}
                type="number"
                min={1}
                max={365}
                value={cadence_day}
                onChange={({ target }) => onChange({ cadence_day: target.value })}
              />
            )}
          </FormField>
          <p className="text-12 leading-4 text-ink-3 max-md:col-span-2 md:self-center">
            {chosen.sends_automatically && <b className="block font-semibold text-warning-ink">Sends emails</b>}
            Most new leads are day 1. Steps whose time of day has already gone are skipped.
          </p>
        </>
      )}
    </div>
  );
}
