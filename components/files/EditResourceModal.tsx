/*
 * A dialog that edits the name and the address of one project resource. The outer component mounts
 * the inner one only while it is open, so each opening starts with fresh fields taken from the
 * resource. The inner one compares its fields with that first state to tell whether something has
 * changed. Saving sends both values trimmed; on success a toast appears, the server's record goes
 * to `onUpdate`, and the dialog closes.
 */
import { Link } from 'lucide-react';
import { useState } from 'react';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectResource } from '#core/services/projectResources.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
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
  // State without a setter keeps the values of the first render, even if the parent passes a newer
  // `resource` meanwhile, so `isChanged` compares with what the person saw at first. A missing
  // `url` becomes an empty string, because the inputs are controlled.
  const [shown] = useState({ name: resource.name, url: resource.url ?? '' });
  const [name, setName] = useState(shown.name);
  const [url, setUrl] = useState(shown.url);

  async function save() {
    // Both fields are sent, whichever was changed. One of them may be empty, since `canSave` is
    // content when either holds more than spaces.
    const answer = await updateProjectResource(resource.id, { url: url.trim(), name: name.trim() });
    if (!answer.success) return { ...answer, message: answer.message || answer.error };
    toastSuccess('Resource updated successfully');
    // Passes on the record from the answer and not the typed values, so the caller gets what the
    // server made of them.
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
      failure="Failed to update resource"
      backdrop="flex items-center justify-center bg-[#00000080]"
      className="w-[480px]"
    >
      <FormField name="name" label="Resource Name" value={name}>
        {(control) => (
          <TextInput
            {...control}
            isFocused
            placeholder="Enter resource name"
            onChange={(event) => setName(event.target.value)}
          />
        )}
      </FormField>
      <FormField name="url" label="URL" value={url}>
        {(control) => (
          <TextInput
            {...control}
            type="url"
            placeholder="https://example.com/page"
            onChange={(event) => setUrl(event.target.value)}
          />
        )}
      </FormField>
    </FormDialog>
  );
}
