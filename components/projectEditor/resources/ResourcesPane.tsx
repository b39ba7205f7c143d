/*
 * Draws the resources of the open project together with the ways to add more. Entries, the right
 * to edit and the upload call come from useOpenProject. Files reach addFiles either by a drop on
 * the pane or through the chooser, while links and notes are written in forms that open above the
 * list. The list of open titles decides both which forms are drawn and which add buttons are left
 * out, so a title shows as a button or as a form, not as both.
 */
import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { DropLayer } from '../../files/upload/DropLayer.tsx';
import { useFileDrop } from '../../files/upload/useFileDrop.ts';
import { useOpenProject } from '../openProject.ts';
import { Pane } from '../Pane.tsx';
import { NEW_LINK, NewLinkForm } from './NewLinkForm.tsx';
import { NEW_NOTE, NewNoteForm } from './NewNoteForm.tsx';
import { ResourceList } from './ResourceList.tsx';

/**
 * The title is the button's label, the React key, the name its draft is looked up by and the mark
 * in the open list, so no two forms may share one. Forms are drawn in this order, whichever was
 * opened first.
 */
const FORMS = [
  { title: NEW_LINK, Form: NewLinkForm },
  { title: NEW_NOTE, Form: NewNoteForm },
];

/** What is attached to the project: files, links with their logins, and notes. */
export function ResourcesPane() {
  const { projectId, resources, mayEdit, addFiles } = useOpenProject();
  // Counts as on unless the setting is exactly false, so a missing value still shows the sentence
  // about vault items.
  const hasVault = useSelect('companySettings', ({ vault_enabled }) => vault_enabled !== false);
  const chooser = useRef<HTMLInputElement>(null);
  /** Titles of the forms that are open. One with words that were typed earlier opens by itself. */
  const [open, setOpen] = useState(() =>
    FORMS.map(({ title }) => title).filter((title) => hasFormDraft(title, projectId)),
  );
  // Undefined until a form is closed, so no add button asks for the focus when the pane first
  // appears.
  const [lastClosed, setLastClosed] = useState<string>();
  const { isDraggedOver, dropProps } = useFileDrop(addFiles);
  const close = (title: string) => {
    setLastClosed(title); // its button gets the focus
    // Works from the newest list, not the one of this render: if both forms close through handlers
    // of the same render, neither brings the other back.
    setOpen((now) => now.filter((one) => one !== title));
  };

  // Without mayEdit the spread adds no drop handlers. The empty text waits until no form is open,
  // since a form already fills the place.
  return (
    <div role="presentation" className="relative min-h-full" {...(mayEdit && dropProps)}>
      <Pane
        title="Resources"
        text={`Files, links, and other resources attached to this project.${mayEdit && hasVault ? ' Open a link to manage its vault items.' : ''}`}
        actions={
          mayEdit && (
            <div className="flex flex-wrap gap-2">
              {FORMS.filter(({ title }) => !open.includes(title)).map(({ title }) => (
                <AddButton
                  key={title}
                  label={title}
                  isFocused={title === lastClosed}
                  onClick={() => setOpen([...open, title])}
                />
              ))}
              <AddButton label="Add file" onClick={() => chooser.current?.click()} />
              <FileChooser ref={chooser} label="Add file" multiple onChoose={addFiles} />
            </div>
          )
        }
      >
        {mayEdit &&
          FORMS.map(({ title, Form }) => open.includes(title) && <Form key={title} onClose={() => close(title)} />)}
        {resources.length > 0 ? (
          <ResourceList />
        ) : (
          open.length === 0 && (
            <p className="rounded-card border border-dashed border-field px-4 py-8 text-center text-ink-3">
              {mayEdit ? 'No resources yet. Add a link, a note, or drag a file here.' : 'No resources yet.'}
            </p>
          )
        )}
      </Pane>
      {isDraggedOver && <DropLayer onLeave={() => undefined} onDrop={dropProps.onDrop} />}
    </div>
  );
}

interface AddButtonProps {
  readonly label: string;
  readonly isFocused?: boolean;
  readonly onClick: () => void;
}

/**
 * React calls takeFocus with the button when it is mounted. Closing a form puts its button back on
 * the page, so the focus has somewhere to go when the form's own fields vanish.
 */
function AddButton({ label, isFocused = false, onClick }: AddButtonProps) {
  return (
    <button ref={isFocused ? takeFocus : undefined} type="button" className="tlm-btn btn-secondary" onClick={onClick}>
      <Plus className="tlm-i" />
      {label}
    </button>
  );
}
