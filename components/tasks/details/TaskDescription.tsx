/*
 * Shows a task's description in a rich text editor, with a button to save it and a chooser for
 * files. Each change goes into the task data at once, and the button appears when that text
 * differs from the saved one. Saving waits until uploads inside the text are finished. Chosen
 * pictures are inserted into the text and other files join the task's file list, as do files that
 * the editor reports as embedded.
 */
import { useEffect, useId, useRef, useState } from 'react';
import type { UploadedFile } from '#core/api/uploads.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { isSameDescription } from '#core/lib/sameDescription.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { type MentionCandidate, RichTextEditor, type RichTextEditorHandle } from '../../editor/RichTextEditor.tsx';
import { useTextRevision } from '../../editor/useTextRevision.ts';
import { chooseFile } from '../../files/upload/chosenFile.ts';
import type { SetShownFiles } from '../open/openTask.ts';
import { useTypedDescription } from '../open/typedTexts.ts';
import type { EditedTask } from './SavedField.tsx';

/** How long "Saved" shows, in milliseconds. */
const SAVED_MS = 1500;

interface TaskDescriptionProps extends Omit<EditedTask, 'onAutoUpdate'> {
  readonly setFiles: SetShownFiles;
  readonly mentionList: readonly MentionCandidate[];
  readonly onAddNewUser?: (companyUserId: number) => void;
  readonly onImageClick: (address: string) => void;
  /** Saves what is typed and says whether that worked. Without it there is no button for it. */
  readonly onSave?: () => Promise<boolean>;
}

/** Alone drawn again at each letter of it. */
export function TaskDescription({
  taskData,
  setTaskData,
  saved,
  setFiles,
  mentionList,
  onAddNewUser,
  onImageClick,
  onSave,
}: TaskDescriptionProps) {
  // Text typed for this task takes precedence; the task's own detail is used where there is none.
  const detail = useTypedDescription(taskData.id) ?? taskData.detail;
  const labelId = useId();
  const editor = useRef<RichTextEditorHandle>(null);
  const chooser = useRef<HTMLInputElement>(null);
  const revision = useTextRevision(detail);
  // A count, since several uploads may overlap: two starts and one finish leave 1, and saving
  // stays blocked until it is back at 0.
  const [uploads, setUploads] = useState(0);
  const [isSaving, setIsSaving] = useState(false);
  const [isSavedShown, setIsSavedShown] = useState(false);
  // Hides "Saved" again after its time. The cleanup stops the timer when the flag changes or the
  // component goes away, so an old timer cannot cut short a later message.
  useEffect(() => {
    if (!isSavedShown) return;
    const timer = setTimeout(() => setIsSavedShown(false), SAVED_MS);
    return () => clearTimeout(timer);
  }, [isSavedShown]);

  // False without onSave or without a saved task, so a task still being written shows no button
  // here. Descriptions are compared by isSameDescription and not as raw strings.
  const isUnsaved = onSave !== undefined && saved !== undefined && !isSameDescription(detail, saved.detail);
  const save = async () => {
    // Repeats the conditions of the button because the editor's submit shortcut calls save
    // directly and would bypass a disabled button.
    if (!isUnsaved || isSaving || uploads > 0) return;
    // Taken down first so that a second success changes the flag from false to true again and
    // starts a full new timer.
    setIsSavedShown(false);
    setIsSaving(true);
    // A refusal gives false: no "Saved" appears, and the button stays because the text still
    // differs from the saved one.
    setIsSavedShown(await onSave());
    setIsSaving(false);
  };

  /** Pictures go into the text, all else to the task's files, which are uploaded there. */
  const attach = (chosen: readonly File[]) => {
    // Goes by the type the browser reports, so a file with an empty type is treated as an
    // attachment and not as a picture.
    const isPicture = ({ type }: File) => type.startsWith('image/');
    editor.current?.insertFiles(chosen.filter(isPicture));
    const others = chosen.filter((file) => !isPicture(file)).map(chooseFile);
    // Added through an updater, so files that arrived in the meantime are kept.
    if (others.length > 0) setFiles((files) => [...files, ...others]);
  };
  // Lists files that were embedded in the text among the task's files as well. The name and the
  // path stand in for each other when one is empty, the token gives each entry an identity of its
  // own, and inline_origin marks where it came from.
  const addEmbedded = (embedded: readonly UploadedFile[]) =>
    setFiles((files) => [
      ...files,
      ...embedded.map((file) => ({
        ...file,
        filename: file.filename || file.file_path,
        file_path: file.file_path || file.filename,
        token: makeUuid(),
        inline_origin: true,
      })),
    ]);

  return (
    <section id="task-section-details" aria-labelledby={labelId}>
      <div className="flex min-h-7 items-start gap-2">
        <h3 id={labelId} className="input-label flex-1">
          Description
        </h3>
        <span role="status" className="text-12 font-medium text-success-ink">
          {isSavedShown && !isUnsaved && 'Saved'}
        </span>
        {isUnsaved && saved.deleted_at && <span className="text-12 text-ink-3">Not saved</span>}
        {isUnsaved && !saved.deleted_at && (
          <button
            type="button"
            className="tlm-btn btn-primary btn-sm"
            title={formatShortcutKeys(['cmd', 'enter'])}
            disabled={isSaving || uploads > 0}
            onMouseDown={(event) => event.preventDefault()} // the cursor stays in the text
            onClick={() => void save()}
          >
            {isSaving ? 'Saving…' : uploads > 0 ? 'Uploading…' : 'Save'}
          </button>
        )}
      </div>
      <RichTextEditor
        ref={editor}
        value={detail}
        chatStatus={revision.shown}
        placeholder="Write task description..."
        mentionList={mentionList}
        onChange={(changed) => setTaskData({ detail: revision.own(changed.getHTML()) })}
        onMentionMember={onAddNewUser}
        onSubmitEnter={onSave && (() => void save())}
        onClickAttachment={() => chooser.current?.click()}
        onImageClick={onImageClick}
        onUploadingFiles={(isUploading) => setUploads((count) => count + (isUploading ? 1 : -1))}
        onFilesEmbedded={addEmbedded}
      />
      <FileChooser ref={chooser} label="Attach files" multiple onChoose={attach} />
    </section>
  );
}
