import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { containsFiles } from '#core/lib/files.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { DropLayer } from '../../files/upload/DropLayer.tsx';
import { useOpenProject } from '../openProject.ts';
import { PaneHead } from '../PaneHead.tsx';
import { NEW_LINK, NewLinkForm } from './NewLinkForm.tsx';
import { NEW_NOTE, NewNoteForm } from './NewNoteForm.tsx';
import { ResourceList } from './ResourceList.tsx';

/** What is attached to the project: files, links with their logins, and notes. */
export function ResourcesPane() {
  const { projectId, resources, mayEdit, addFiles } = useOpenProject();
  const chooser = useRef<HTMLInputElement>(null);
  const [isLinkFormOpen, setIsLinkFormOpen] = useState(() => hasFormDraft(NEW_LINK, projectId));
  const [isNoteFormOpen, setIsNoteFormOpen] = useState(() => hasFormDraft(NEW_NOTE, projectId));
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const isEmpty = resources.length === 0 && !isLinkFormOpen && !isNoteFormOpen;

  return (
    <div
      role="presentation"
      className="relative min-h-full px-4 py-5 @xl:px-6"
      onDragEnter={(event) => {
        if (!mayEdit || !containsFiles(event)) return;
        event.preventDefault();
        setIsDraggedOver(true);
      }}
    >
      <div className="flex flex-wrap items-start gap-x-4 gap-y-2">
        <div className="min-w-60 flex-1">
          <PaneHead title="Resources">
            Files, links, and other resources attached to this project.
            {mayEdit && ' Open a link to manage its vault items.'}
          </PaneHead>
        </div>
        {mayEdit && (
          <div className="mb-3 flex flex-wrap gap-2">
            {!isLinkFormOpen && <AddButton label="Add link" onClick={() => setIsLinkFormOpen(true)} />}
            {!isNoteFormOpen && <AddButton label="Add note" onClick={() => setIsNoteFormOpen(true)} />}
            <AddButton label="Add file" onClick={() => chooser.current?.click()} />
            <FileChooser ref={chooser} label="Add file" multiple onChoose={addFiles} />
          </div>
        )}
      </div>
      {mayEdit && isLinkFormOpen && <NewLinkForm onClose={() => setIsLinkFormOpen(false)} />}
      {mayEdit && isNoteFormOpen && <NewNoteForm onClose={() => setIsNoteFormOpen(false)} />}
      {isEmpty ? (
        <p className="rounded-card border border-dashed border-field px-4 py-8 text-center text-ink-3">
          {mayEdit ? 'No resources yet. Add a link, a note, or drag a file here.' : 'No resources yet.'}
        </p>
      ) : (
        <ResourceList />
      )}
      {isDraggedOver && (
        <DropLayer
          onLeave={() => setIsDraggedOver(false)}
          onDrop={(event) => {
            event.preventDefault();
            setIsDraggedOver(false);
            if (event.dataTransfer.files.length > 0) addFiles(event.dataTransfer.files);
          }}
        />
      )}
    </div>
  );
}

function AddButton({ label, onClick }: { readonly label: string; readonly onClick: () => void }) {
  return (
    <button type="button" className="tlm-btn btn-secondary" onClick={onClick}>
      <Plus className="tlm-i" />
      {label}
    </button>
  );
}
