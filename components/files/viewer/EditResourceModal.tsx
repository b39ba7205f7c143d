import { Link } from 'lucide-react';
import { useState } from 'react';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectResource } from '#core/services/projectResources.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useKeptState } from '#ui/hooks/useKeptState.ts';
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

function EditDialog({ resource, onClose, onUpdate }: EditResourceModalProps) {
  const [shown] = useState({ name: resource.name, url: resource.url ?? '' });
  const [{ name, url }, setLink] = useKeptState(`link ${resource.id}`, shown, (link) => link.name);

  async function save() {
    const answer = await updateProjectResource(resource.id, { url: url.trim(), name: name.trim() });
    if (!answer.success) return { ...answer, message: answer.error || answer.message };
    toastSuccess('Resource updated successfully');
    onUpdate(answer.resource);
    onClose();
  }

  return (
    <FormDialog
      title="Edit Resource"
      icon={<Link className="tlm-i text-ink-3" />}
      isChanged={name !== shown.name || url !== shown.url}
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
        onChange={(text) => setLink({ name: text, url })}
      />
      <TextField
        name="url"
        label="URL"
        type="url"
        placeholder="https://example.com/page"
        value={url}
        onChange={(text) => setLink({ name, url: text })}
      />
    </FormDialog>
  );
}
