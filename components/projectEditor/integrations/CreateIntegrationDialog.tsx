/*
 * Asks in two steps for a new integration, first name and type, then the field mapping, and
 * creates it on the server. Both steps edit one form kept by useFormDraft, so going back loses
 * nothing. A confirmed creation goes to the caller before the dialog closes; an uncertain one
 * makes the caller look again and leaves the dialog open.
 */
import { useState } from 'react';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { FieldMapping, IntegrationOptions, ProjectIntegration } from '#core/records/integration.ts';
import type { Project } from '#core/records/project.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { createIntegrationOnce } from './createIntegrationOnce.ts';
import { FieldMappingEditor } from './FieldMappingEditor.tsx';
import { MAPPING_PARTS, USUAL_MAPPING } from './fieldMappings.ts';
import { INTEGRATION_TYPES } from './integrationTypes.ts';

interface CreateIntegrationDialogProps {
  readonly projectId: Project['id'];
  readonly known: readonly ProjectIntegration[];
  readonly onCreate: (created: ProjectIntegration) => void;
  /** The server may have made it, but nobody knows. */
  readonly onUnknown: () => void;
  readonly onClose: () => void;
}

interface Form extends FieldMapping {
  readonly name: string;
  readonly type: string;
}

/**
 * Starting point of the draft and also the yardstick for isChanged, so the preset type and mapping
 * do not count as something the user entered.
 */
const BLANK: Form = { name: '', type: 'webhook', ...USUAL_MAPPING };
/**
 * Groups the form fields under readable names for the draft. The two fields of the first step come
 * before the parts of the mapping.
 */
const PARTS = [
  { label: 'Integration Name', fields: ['name'] as const },
  { label: 'Integration Type', fields: ['type'] as const },
  ...MAPPING_PARTS,
];

/**
 * Sent along with every creation from this dialog, which offers no inputs for these options.
 */
const USUAL_OPTIONS: IntegrationOptions = {
  force_new_priority: false,
  priority_prefix: '',
  auto_assign_to: '',
  add_integration_tag: true,
};

export function CreateIntegrationDialog(props: CreateIntegrationDialogProps) {
  const { projectId, known, onCreate, onUnknown, onClose } = props;
  const [form, change, draft] = useFormDraft('Create Integration', BLANK, {
    of: projectId,
    parts: PARTS,
    isNew: true,
  });
  const [step, setStep] = useState<1 | 2>(1);
  // Whatever is neither name nor type is sent as field mapping. A field added to Form therefore
  // has to be taken out here too, or it ends up among the mappings.
  const { name, type, ...field_mappings } = form;
  // Spaces alone do not count as a name, but the name is sent as it was typed.
  const hasName = name.trim() !== '';

  // Returning an object reports a failure to the dialog, returning nothing means success. An
  // outcome of "unknown" gets its own message and triggers onUnknown, while other failures carry
  // no message of their own.
  async function create() {
    if (!hasName) return { message: 'Please enter an integration name' };
    const { outcome, answer } = await createIntegrationOnce(draft)({
      integration: { project_id: projectId, name, type, field_mappings, settings: USUAL_OPTIONS },
      known: known.map(({ id }) => id),
    });
    if (outcome !== 'done') {
      if (outcome === 'unknown') onUnknown();
      return { signedOut: answer.signedOut, message: outcome === 'unknown' ? NO_ANSWER : undefined };
    }
    // Reached only after a confirmed creation, so a failed attempt keeps the draft for another
    // try.
    draft.forget();
    toastSuccess('Integration created successfully');
    onCreate(answer.integration);
    onClose();
  }

  // The save handler is handed over in the second step alone, so nothing can be created before the
  // mapping has been shown.
  const isLast = step === 2;
  return (
    <FormDialog
      title="Create Integration"
      head={<span className="flex-1 text-13 font-normal text-ink-3">Step {step} of 2</span>}
      className="w-[640px]"
      isChanged={!isEqualObject(form, BLANK)}
      draft={draft}
      onClose={onClose}
      save={isLast ? create : undefined}
      saveLabel="Create Integration"
      busyLabel="Creating..."
      failureText="Failed to create integration"
      foot={
        isLast && (
          <button type="button" className="tlm-btn btn-ghost" onClick={() => setStep(1)}>
            ← Back
          </button>
        )
      }
      actions={
        !isLast && (
          <button type="submit" className="tlm-btn btn-primary" disabled={!hasName} onClick={() => setStep(2)}>
            Next →
          </button>
        )
      }
    >
      {isLast ? (
        <FieldMappingEditor type={type} mapping={form} onChange={change} />
      ) : (
        <>
          <TextField
            name="name"
            label="Integration Name"
            placeholder="e.g., WordPress Contact Form"
            isFocused
            value={name}
            onChange={(text) => change({ name: text })}
          />
          <FormField name="type" label="Integration Type" value={type}>
            {(control) => (
              <SelectInput {...control} value={type} onChange={({ target }) => change({ type: target.value })}>
                {INTEGRATION_TYPES.map(({ value, label }) => (
                  <option key={value} value={value}>
                    {label}
                  </option>
                ))}
              </SelectInput>
            )}
          </FormField>
        </>
      )}
    </FormDialog>
  );
}
