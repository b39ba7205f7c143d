/*
 * A dialog for the name and address of a link. The form is mounted only while the dialog is open,
 * so its starting values are taken anew at each opening. Saving checks the address, sends both
 * fields and, once the server agrees, forgets the draft, hands the returned record to the caller
 * and closes. A refusal is returned to the dialog instead.
 */
import { Link } from 'lucide-react';
import { useState } from 'react';
import { NO_ADDRESS, typedAddress } from '#core/lib/linkAddress.ts';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectResource } from '#core/services/projectResources.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

interface EditResourceModalProps {
  readonly resource: Pick<ProjectResource, 'id' | 'url' | 'name' | 'type'>;
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly onUpdate: (resource: ProjectResource) => void;
}

/** Changes the address and the name of a link. */
export function EditResourceModal(props: EditResourceModalProps) {
  return props.isOpen && <EditDialog {...props} />;
}

const PARTS = [
  { label: 'Resource Name', fields: ['name'] },
  { label: 'URL', fields: ['url'] },
] as const;

function EditDialog({ resource, onClose, onUpdate }: EditResourceModalProps) {
  // Fixed at mounting, because `isChanged` compares with these values; a resource that changes
  // meanwhile doesn't move the baseline.
  const [shown] = useState({ name: resource.name, url: resource.url ?? '' });
  const [{ name, url }, change, draft] = useFormDraft('Edit Resource', shown, { of: resource.id, parts: PARTS });

  async function save() {
    const address = typedAddress(url);
    if (url.trim() && !address) return { errors: { url: NO_ADDRESS } };
    const answer = await updateProjectResource(resource.id, { url: address ?? '', name: name.trim() });
    if (!answer.success) return { ...answer, message: answer.error || answer.message };
    toastSuccess('Resource updated successfully');
    // Reached only after a successful answer, so a refused save leaves the draft in place.
    draft.forget();
    onUpdate(answer.resource);
    onClose();
  }

  return (
    <FormDialog
      title="Edit Resource"
      icon={<Link className="tlm-i text-ink-3" />}
      isChanged={name !== shown.name || url !== shown.url}
      draft={draft}
      onClose={onClose}
      save={save}
      canSave={name.trim() !== '' || url.trim() !== ''}
      busyLabel="Saving..."
      failureText="Failed to update resource"
      backdrop="flex items-center justify-center bg-[#00000080]"
      className="w-[480px]"
    >
      <TextField
        name="name"
        label="Resource Name"
        placeholder="Enter resource name"
        isFocused
        value={name}
        onChange={(text) => change({ name: text })}
      />
      <TextField
        name="url"
        label="URL"
        type="url"
        placeholder="https://example.com/page"
        value={url}
        onChange={(text) => change({ url: text })}
      />
    </FormDialog>
  );
}
