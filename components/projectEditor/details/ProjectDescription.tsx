import { useMemo, useRef } from 'react';
import { openImageNewTab } from '#core/lib/openImageNewTab.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { RichTextEditor } from '../../editor/RichTextEditor.tsx';
import { useTextRevision } from '../../editor/useTextRevision.ts';
import { findShownFile } from '../../files/findShownFile.ts';
import { useOpenProject } from '../openProject.ts';
import { useDescription } from '../state/useDescription.ts';

/** The description under edit. It is saved with its own button, so that nobody reads half a sentence. */
export function ProjectDescription() {
  const { candidates, assigned, setAssigned, addFiles, resources, openResource, save } = useOpenProject();
  const { description, type } = useDescription();
  const people = useMemo(
    () => candidates.map((person) => ({ ...person, isProjectUser: assigned.includes(person.id) })),
    [candidates, assigned],
  );
  const revision = useTextRevision(description);
  const chooser = useRef<HTMLInputElement>(null);
  const showPicture = (address: string) => {
    const shown = resources[findShownFile(address, resources)];
    if (shown) openResource(shown);
    else openImageNewTab(address); // not saved yet
  };
  return (
    <>
      <RichTextEditor
        value={description}
        chatStatus={revision.shown}
        placeholder="Write project description..."
        className="[&_.tlm-rich-text]:pb-11"
        mentionList={people}
        onChange={(changed) => type(revision.own(changed.getHTML()))}
        onMentionMember={(id) => !assigned.includes(id) && setAssigned([...assigned, id])}
        onSubmitEnter={() => void save()}
        onClickAttachment={() => chooser.current?.click()}
        onImageClick={showPicture}
      />
      <SaveButton />
      <FileChooser ref={chooser} label="Add files to the project" multiple onChoose={addFiles} />
    </>
  );
}

/** At the corner of the text, and in view while a long one is scrolled. */
function SaveButton() {
  const { busy, save } = useOpenProject();
  const { isUnsaved } = useDescription();
  if (!isUnsaved) return null;
  return (
    <div className="pointer-events-none sticky bottom-0 z-1 -mt-8.5 flex h-8.5 justify-end pr-2.5">
      <button
        type="button"
        className="tlm-btn btn-primary btn-sm pointer-events-auto"
        title={formatShortcutKeys(['cmd', 'enter'])}
        disabled={busy === 'updating'}
        onMouseDown={(event) => event.preventDefault()} // the cursor stays in the text
        onClick={() => void save()}
      >
        {busy === 'updating' ? 'Saving…' : 'Save'}
      </button>
    </div>
  );
}
