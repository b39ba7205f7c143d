import { Plus } from 'lucide-react';
import { type ComponentProps, type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { containsFiles } from '#core/lib/files.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { giveFocusBack } from '#ui/overlay/giveFocusBack.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';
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
  const linkButton = useRef<HTMLButtonElement>(null);
  const noteButton = useRef<HTMLButtonElement>(null);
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
            Files, links, and other resources attached to this project. Open a link to manage its vault items.
          </PaneHead>
        </div>
        {mayEdit && (
          <div className="mb-3 flex flex-wrap gap-2">
            <AddButton
              ref={linkButton}
              label="Add link"
              hidden={isLinkFormOpen}
              onClick={() => setIsLinkFormOpen(true)}
            />
            <AddButton
              ref={noteButton}
              label="Add note"
              hidden={isNoteFormOpen}
              onClick={() => setIsNoteFormOpen(true)}
            />
            <AddButton label="Add file" onClick={() => chooser.current?.click()} />
            <FileChooser ref={chooser} label="Add file" multiple onChoose={addFiles} />
          </div>
        )}
      </div>
      {mayEdit && isLinkFormOpen && (
        <OpenedBy button={linkButton}>
          <NewLinkForm onClose={() => setIsLinkFormOpen(false)} />
        </OpenedBy>
      )}
      {mayEdit && isNoteFormOpen && (
        <OpenedBy button={noteButton}>
          <NewNoteForm onClose={() => setIsNoteFormOpen(false)} />
        </OpenedBy>
      )}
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

function AddButton({ label, ...button }: ComponentProps<'button'> & { readonly label: string }) {
  return (
    <button type="button" className="tlm-btn btn-secondary" {...button}>
      <Plus className="tlm-i" />
      {label}
    </button>
  );
}

interface OpenedByProps {
  readonly button: RefObject<Element | null>;
  readonly children: ReactNode;
}

/** Gives the focus back to the button as the form closes, or as the viewer does that the form has opened. */
function OpenedBy({ button, children }: OpenedByProps) {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const element = place.current!;
    rememberOpener(element, button.current);
    return () => {
      if (document.activeElement === document.body) giveFocusBack(element); // the viewer keeps it
    };
  }, [button]);
  return <div ref={place}>{children}</div>;
}
