/*
 * Edits how the keys of an outside form map to task fields, and shows a sample payload for the
 * result. The mapping belongs to the caller: inputs show what comes in as a prop and each edit
 * goes out through onChange. As the sample is built from the same prop, it follows the typing once
 * the caller has taken over the change.
 */
import { ArrowRight, Plus, X } from 'lucide-react';
import { useId, useState } from 'react';
import type { CustomField, FieldMapping } from '#core/records/integration.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { MAPPING_ROWS, samplePayload } from './fieldMappings.ts';

interface FieldMappingEditorProps {
  readonly type: string;
  readonly mapping: FieldMapping;
  /**
   * Receives only the fields that changed, and the caller merges them into the rest. Typing in one
   * standard row sends a single key; an edit of the custom fields sends the whole new list under
   * custom_fields.
   */
  readonly onChange: (changes: Partial<FieldMapping>) => void;
}

/** Names the keys of an outside system that fill the fields of a task. */
export function FieldMappingEditor({ type, mapping, onChange }: FieldMappingEditorProps) {
  // Prefix that ties each label to its input and keeps the ids distinct should the editor appear
  // twice on a page.
  const id = useId();
  return (
    <>
      <p className="text-ink-2">
        Map your external form fields to Tallowmere task fields. The left column shows Tallowmere fields, and the right
        column is where you enter your form field names.
      </p>
      <div className="rounded-control bg-primary-tint px-3 py-2">
        <h3 className="font-semibold">Priority Handling</h3>
        <p>
          All tasks from integrations are created with "new" priority for proper triage. If the submitter provides a
          priority, it will be preserved as a tag (e.g., "priority-urgent") so your team can see what the submitter
          considered important.
        </p>
      </div>
      <fieldset className="grid gap-2">
        <legend className="mb-2 font-semibold">Standard Fields</legend>
        {MAPPING_ROWS.map(({ field, label, placeholder }, at) => (
          <div key={field} className="grid grid-cols-[minmax(0,1fr)_minmax(0,2fr)] items-center gap-3">
            <label htmlFor={`${id}-${field}`}>{label}</label>
            <TextInput
              id={`${id}-${field}`}
              size="sm"
              isFocused={at === 0}
              placeholder={placeholder}
              value={mapping[field]}
              onChange={({ target }) => onChange({ [field]: target.value })}
            />
          </div>
        ))}
      </fieldset>
      <CustomFields fields={mapping.custom_fields} onChange={(custom_fields) => onChange({ custom_fields })} />
      <section>
        <h3 className="mb-2 font-semibold">Example Webhook Payload</h3>
        <pre className="tlm-scrollbar overflow-x-auto rounded-control bg-fill p-3 font-mono text-12">
          {samplePayload(mapping)}
        </pre>
        <p className="mt-2 text-12 text-ink-3">
          Note: Tasks will be created with "new" priority and tagged with "via-{type || 'webhook'}"
        </p>
      </section>
    </>
  );
}

interface CustomFieldsProps {
  readonly fields: readonly CustomField[];
  readonly onChange: (fields: readonly CustomField[]) => void;
}

/**
 * Rows have no id of their own and are known by their position, so each edit builds a new array
 * and leaves the one from the props unchanged.
 */
function CustomFields({ fields, onChange }: CustomFieldsProps) {
  // Stays false until a row is added or removed. Without it, a mapping that opens with custom rows
  // would claim the focus, which belongs to the first standard field at that time.
  const [wasChanged, setWasChanged] = useState(false);
  // For adding and removing rows only. Typing calls onChange directly and so leaves the focus flag
  // alone.
  const change = (next: readonly CustomField[]) => {
    setWasChanged(true);
    onChange(next);
  };
  // Makes one of the two inputs in a row. Positions count from 0 and labels from 1, so the first
  // row reads "Task field name 1". After a third row is added, fields.length - 1 is 2, and the
  // task field name in that last row is the one marked for focus.
  const input = (at: number, name: keyof CustomField, label: string) => (
    <TextInput
      size="sm"
      aria-label={`${label} ${at + 1}`}
      isFocused={wasChanged && name === 'internal' && at === fields.length - 1}
      placeholder={label}
      value={fields[at]![name]}
      onChange={({ target }) => onChange(fields.with(at, { ...fields[at]!, [name]: target.value }))}
    />
  );
  return (
    <fieldset className="grid gap-2">
      <legend className="contents">
        <span className="flex items-center justify-between font-semibold">
          Custom Fields
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm"
            onClick={() => change([...fields, { internal: '', external: '' }])}
          >
            <Plus className="tlm-i tlm-i-14" />
            Add Field
          </button>
        </span>
      </legend>
      {fields.length === 0 && <p className="text-ink-3">No custom fields mapped</p>}
      {fields.map((_, at) => (
        <div key={at} className="grid grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)_auto] items-center gap-2">
          {input(at, 'internal', 'Task field name')}
          <ArrowRight className="tlm-i text-ink-3" />
          {input(at, 'external', 'Form field name')}
          <IconButton Icon={X} label="Remove field" onClick={() => change(fields.toSpliced(at, 1))} />
        </div>
      ))}
    </fieldset>
  );
}
