/*
 * Edits the field mapping of an existing integration in a draft and stores it on request. After
 * the server has accepted it, the same mapping is handed to the caller, so the list is up to date
 * without another fetch.
 */
import { isEqualObject } from '#core/lib/equality.ts';
import { updateIntegration } from '#core/services/integrations.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { FieldMappingEditor } from './FieldMappingEditor.tsx';
import { MAPPING_PARTS, USUAL_MAPPING } from './fieldMappings.ts';
import type { IntegrationDialogProps } from './IntegrationMenu.tsx';

export function FieldMappingsDialog({ integration, onChange, onClose }: IntegrationDialogProps) {
  const { id, name, type } = integration;
  // An integration without a mapping starts from the usual one. Since isChanged compares with this
  // value too, merely opening the dialog does not count as a change.
  const stored = integration.field_mappings ?? USUAL_MAPPING;
  const [mapping, change, draft] = useFormDraft('Field Mappings', stored, { of: id, parts: MAPPING_PARTS });

  // The draft is forgotten only after a successful answer, so a failed save keeps the edits and
  // leaves the dialog open.
  async function save() {
    const answer = await updateIntegration(id, { field_mappings: mapping });
    if (!answer.success) return { signedOut: answer.signedOut };
    draft.forget();
    toastSuccess('Field mappings saved');
    onChange({ field_mappings: mapping });
    onClose();
  }

  return (
    <FormDialog
      title={`Field Mappings: ${name}`}
      className="w-[640px]"
      isChanged={!isEqualObject(mapping, stored)}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Save Mappings"
      busyLabel="Saving..."
      failureText="Failed to save field mappings"
    >
      <FieldMappingEditor type={type} mapping={mapping} onChange={change} />
    </FormDialog>
  );
}
