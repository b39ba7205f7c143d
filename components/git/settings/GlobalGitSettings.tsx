/*
 * Edits the base directory that the desktop program keeps, inside a form that can carry further
 * settings as children. The field shows the unsaved draft when there is one, else the last value
 * known to be stored. Submitting sends the folder to the desktop program, and only its consent
 * makes the folder the stored value and ends the draft.
 */
import { useState, useTransition, type ReactNode } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { saveInDesktop } from './saveInDesktop.ts';
import { SaveLine } from './SaveLine.tsx';

interface GlobalGitSettingsProps {
  /** As the desktop program has it. */
  readonly baseDirectory: string;
  /** Further settings for all projects. */
  readonly children?: ReactNode;
}

/** What holds for every project without settings of its own. */
export function GlobalGitSettings({ baseDirectory, children }: GlobalGitSettingsProps) {
  // The prop counts only at the first render; after that a successful save is what changes this
  // value.
  const [stored, setStored] = useState(baseDirectory);
  const { draft, type, endSaved } = useDraft(placeOf('gitBaseDirectory'));
  const [isSaving, startSaving] = useTransition();
  // An emptied field is still a draft: with '~/Sites' stored and '' typed, the folder is '' and
  // the stored one does not come back.
  const folder = draft ?? stored;

  async function save() {
    if (!folder) return;
    const isSaved = await saveInDesktop(desktopBridge()?.gitSetBaseDir?.(folder), 'Global base directory saved!');
    // After a refusal the draft and the stored value stay apart, so the typed folder is kept and
    // still shown as unsaved.
    if (!isSaved) return;
    setStored(folder);
    endSaved(folder);
  }

  return (
    <form
      className="flex flex-col gap-4"
      onSubmit={(event) => {
        event.preventDefault();
        // The transition lasts until the promise of save settles, which keeps isSaving true for
        // the whole request.
        startSaving(save);
      }}
    >
      <div>
        <InputLabel htmlFor="git_base_directory" value="Base Directory" />
        <TextInput
          id="git_base_directory"
          aria-describedby="git_base_directory_help"
          placeholder="/Users/yourname/Sites/tallowmere"
          spellCheck={false}
          value={folder}
          onChange={(event) => type(event.target.value)}
        />
        <p id="git_base_directory_help" className="mt-1 text-12 text-ink-3">
          Used for projects without specific git configuration. Use ~ for home directory.
        </p>
      </div>
      {children}
      <SaveLine label="Save Global Settings" isSaving={isSaving} isUnsaved={folder !== stored} />
    </form>
  );
}
