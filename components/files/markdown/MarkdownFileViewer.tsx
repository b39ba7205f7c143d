/*
 * Shows a Markdown file in a card and turns the same card into an editor with a preview. The
 * file's text comes from `useRequest`, while typed text is kept outside React in the store of
 * unsent texts, under a place derived from the file; where both exist, the typed one is shown.
 * Typing writes to the store, saving sends from it and takes the answer as the loaded text, and
 * cancelling forgets it. Typed text found on opening leads straight into editing, and Save stays
 * disabled while a conflict with the file is open.
 */
import { FileText } from 'lucide-react';
import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { typedText } from '#core/session/typedText.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { askToDiscard } from '#ui/dialogs/askToDiscard.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { useMayEditFiles } from '../useMayEditFiles.ts';
import { identityOf, type ViewedResource } from '../viewedResource.ts';
import { ResourceCard } from '../viewer/ResourceCard.tsx';
import { loadMarkdown } from './loadMarkdown.ts';
import { MarkdownEditor } from './MarkdownEditor.tsx';
import { MarkdownText } from './MarkdownText.tsx';
import { saveMarkdown } from './saveMarkdown.ts';

interface MarkdownFileViewerProps {
  readonly file: ViewedResource;
  readonly onClose?: () => void;
  /** Stands between the file's name and its text. */
  readonly children?: ReactNode;
}

const SAVED_SHOWN_MS = 2000;
const DISCARD = { message: 'What you changed in this file will be lost.' };
const NOT_SAVED = "Couldn't save your changes.";

/** Reads and edits a Markdown file. */
export function MarkdownFileViewer(props: MarkdownFileViewerProps) {
  // Another file is another reader, so that no late text gets into the wrong one.
  return <Reader key={`${props.file.id} ${props.file.filename}`} {...props} />;
}

function Reader({ file, onClose, children }: MarkdownFileViewerProps) {
  const { id, filename } = file;
  const name = file.name || filename || '';
  const {
    data: loaded,
    isLoading,
    failure,
    reload,
    change,
  } = useRequest('text', (signal) => loadMarkdown({ id, filename }, signal));
  // The key of the typed text. Reading, typing, forgetting and saving must all use the same one,
  // or a text would be left behind or missed.
  const place = placeOf('markdownFile', identityOf(file));
  // The snapshot is the string itself, which compares equal as long as nothing has changed; React
  // would render again and again if it got a new object each time. Undefined means that nothing is
  // typed.
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => typedText.read(place)?.text);
  const conflict = useTypedConflict(place, loaded?.text);
  // Needed beside `typed`, because Edit opens the editor before there is any typed text.
  const [isOpenToEdit, setIsOpenToEdit] = useState(false);
  // Once another window has sent the text of this place, the file is read again, so that this
  // window doesn't go on with the older one. What `onSentElsewhere` returns becomes the cleanup of
  // the effect.
  useEffect(
    () => unsentTexts.onSentElsewhere((sent) => void (sent === place && reload())), // by another window
    [place, reload],
  );
  const mayEdit = useMayEditFiles();
  // Lets the Edit button take the focus when it returns after editing, but not when the file is
  // first shown.
  const [hasEdited, setHasEdited] = useState(false);
  const [isSaving, setIsSaving] = useState(false);
  const [saveError, setSaveError] = useState('');
  const [hasSaved, setHasSaved] = useState(false);
  // Waits for the loaded text even if something typed is kept: the editor needs its `toHtml`, and
  // typing needs it as a starting point.
  const isEditing = loaded !== undefined && (isOpenToEdit || typed !== undefined);
  // An empty typed text counts: with 'One' loaded and everything deleted, `typed` is '' and the
  // editor stays empty instead of showing 'One' again.
  const text = typed ?? loaded?.text ?? '';

  useEffect(() => {
    if (!hasSaved) return;
    const timer = setTimeout(() => setHasSaved(false), SAVED_SHOWN_MS);
    // Stops the timer when the reader goes away before the time is up.
    return () => clearTimeout(timer);
  }, [hasSaved]);

  function edit() {
    setSaveError('');
    setHasEdited(true);
    setIsOpenToEdit(true);
  }

  function type(next: string) {
    setIsOpenToEdit(true); // also when it is as it was before
    // The loaded text goes along as the one that the typing started from, which later tells
    // whether the file has changed. It is there for certain, since the editor appears only once
    // the file is loaded.
    typedText.type(place, next, loaded!.text);
  }

  function cancel() {
    // Both the typed text and the flag have to go, because either of them alone keeps the editor
    // open.
    const giveUp = () => {
      setSaveError('');
      typedText.forget(place);
      setIsOpenToEdit(false);
    };
    if (typed === undefined) giveUp();
    else askToDiscard({ onConfirm: giveUp }, DISCARD);
  }

  async function save() {
    // An entry without an id can be opened and typed in, but there is nothing to save it under.
    // The typed text stays where it is.
    if (!id) return setSaveError("This attachment can't be edited.");
    setIsSaving(true);
    setSaveError('');
    // Takes the place and not the text: what is sent is what the store holds there.
    const answer = await saveMarkdown({ id, filename }, place);
    setIsSaving(false);
    if (!answer.success) return setSaveError(answer.message || NOT_SAVED);
    // Comes before the editor closes, or the reading view would show the old text again. The
    // spread keeps `toHtml`.
    change((now) => ({ ...now, text: answer.text }));
    // Asks the store anew, because `typed` still has the value from the render in which Save was
    // pressed.
    if (typedText.read(place)) return; // somebody else has changed it, too, or more was typed in another window
    setIsOpenToEdit(false);
    setHasSaved(true);
  }

  // Edit is offered for names that end in '.md' in upper or lower case: 'README.MD' has it,
  // 'notes.markdown' does not.
  const actions = (
    <>
      <span role="status" className="text-12 text-success-ink">
        {hasSaved && 'Saved'}
      </span>
      {isEditing && (
        <>
          <button type="button" className="tlm-btn btn-secondary" disabled={isSaving} onClick={cancel}>
            Cancel
          </button>
          <button
            type="button"
            className="tlm-btn btn-primary"
            disabled={isSaving || conflict !== undefined}
            onClick={() => void save()}
          >
            {isSaving && <Spinner size="sm" />}
            {isSaving ? 'Saving…' : 'Save'}
          </button>
        </>
      )}
      {loaded && !isEditing && mayEdit && /\.md$/i.test(name) && (
        <HoverTooltip text="Edit markdown">
          <button
            ref={hasEdited ? takeFocus : undefined}
            type="button"
            className="tlm-btn btn-ghost text-primary-ink"
            onClick={edit}
          >
            Edit
          </button>
        </HoverTooltip>
      )}
    </>
  );

  // During editing the card gets no `onClose`, so people leave the editor through Save or Cancel,
  // which asks before typed text is lost.
  return (
    <ResourceCard
      icon={<FileText className="tlm-i" />}
      title={name}
      actions={actions}
      onClose={isEditing ? undefined : onClose}
      className="max-h-[min(100%,85dvh)] w-[896px]"
    >
      {children}
      {isEditing && <TextConflict conflict={conflict} className="mx-6 mt-3 max-h-[50dvh] overflow-y-auto" />}
      <div className="tlm-scrollbar overflow-y-auto px-6 py-4">
        {failure && (
          <FailureNotice className="mb-3" onRetry={reload}>
            Couldn't load the markdown file: {failure}
          </FailureNotice>
        )}
        {saveError && <FailureNotice className="mb-3">{saveError}</FailureNotice>}
        {isLoading && <p className="text-ink-3">Loading…</p>}
        {loaded && !isEditing && <MarkdownText {...loaded} />}
        {isEditing && <MarkdownEditor value={text} onChange={type} isReadOnly={isSaving} toHtml={loaded.toHtml} />}
      </div>
    </ResourceCard>
  );
}
