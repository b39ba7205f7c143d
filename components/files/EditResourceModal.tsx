import { Link } from 'lucide-react';
import { type KeyboardEvent, useId, useState } from 'react';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectResource } from '#core/services/projectResources.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { isComposing } from '#ui/overlay/useEscape.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';

interface EditResourceModalProps {
  readonly resource: Pick<ProjectResource, 'id' | 'url' | 'name' | 'type'>;
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly onUpdate: (resource: ProjectResource) => void;
}

const NOT_SAVED = 'Failed to update resource';

/** Changes the address and the name of a link. */
export function EditResourceModal(props: EditResourceModalProps) {
  return props.isOpen && <EditDialog {...props} />;
}

function EditDialog({ resource, onClose, onUpdate }: EditResourceModalProps) {
  const [name, setName] = useState(resource.name);
  const [url, setUrl] = useState(resource.url ?? '');
  const [isSaving, setIsSaving] = useState(false);
  const id = useId();
  const canSave = !isSaving && (name.trim() !== '' || url.trim() !== '');

  async function save() {
    setIsSaving(true);
    try {
      const answer = await updateProjectResource(resource.id, { url: url.trim(), name: name.trim() });
      if (!answer.success) return toastFailure({ ...answer, message: answer.error || answer.message }, NOT_SAVED);
      toastSuccess('Resource updated successfully');
      onUpdate(answer.resource);
      onClose();
    } catch (error) {
      console.error('Error updating resource:', error);
      toastError(NOT_SAVED);
    } finally {
      setIsSaving(false);
    }
  }

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    if (canSave) void save();
  }

  return (
    <Dialog
      name="Edit Resource"
      isBusy={isSaving}
      onClose={onClose}
      backdrop="flex items-center justify-center bg-[#00000080]"
      className="w-[480px]"
    >
      <DialogHead
        title="Edit Resource"
        icon={<Link className="tlm-i text-ink-3" />}
        isBusy={isSaving}
        onClose={onClose}
      />
      <div className="flex flex-col gap-4 overflow-y-auto px-6 py-4">
        <div>
          <InputLabel htmlFor={`${id}-name`} value="Resource Name" />
          <TextInput
            id={`${id}-name`}
            isFocused
            placeholder="Enter resource name"
            value={name}
            onChange={(event) => setName(event.target.value)}
            onKeyDown={onKeyDown}
          />
        </div>
        <div>
          <InputLabel htmlFor={`${id}-url`} value="URL" />
          <TextInput
            id={`${id}-url`}
            type="url"
            placeholder="https://example.com/page"
            value={url}
            onChange={(event) => setUrl(event.target.value)}
            onKeyDown={onKeyDown}
          />
        </div>
      </div>
      <footer className="tlm-dialog-foot">
        <button type="button" className="tlm-btn btn-secondary" disabled={isSaving} onClick={onClose}>
          Cancel
        </button>
        <button type="button" className="tlm-btn btn-primary" disabled={!canSave} onClick={() => void save()}>
          {isSaving && <Spinner size="sm" />}
          {isSaving ? 'Saving...' : 'Save'}
        </button>
      </footer>
    </Dialog>
  );
}
