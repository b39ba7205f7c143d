/*
 * Edits one message in place, as plain text or in the formatted editor. Which of the two is
 * settled once, when the box opens. What is typed goes to a draft under the message's place, and
 * the field shows that draft or, without one, the text it opened with. Saving hands the edited
 * text to the conversation together with the text that the edit began from, and closes the box
 * only when no draft is left.
 */
import { Check, X } from 'lucide-react';
import { useContext, useLayoutEffect, useRef, useState, type KeyboardEvent } from 'react';
import { RichTextEditor } from '#components/editor/RichTextEditor.tsx';
import { typedMessage, typedText } from '#core/chat/typedMessage.ts';
import { isFormatted } from '#core/lib/isFormatted.ts';
import { holdsTag } from '#core/lib/tags.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { isPlain, plainMark } from '#core/session/unsentWords.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { useChat } from '../../chatContext.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { isBlank } from '../isBlank.ts';
import { editPlace } from './editPlace.ts';

interface EditBoxProps {
  readonly message: ShownMessage;
  /** Where messages are written in the formatted editor, the Enter key begins a new line; with Ctrl or Cmd it saves. */
  readonly enterSaves?: boolean;
  readonly onClose: () => void;
}

/** A message under edit. What is typed stays until the server has it, or the person gives it up. */
export function EditBox({ message, enterSaves = true, onClose }: EditBoxProps) {
  const { entityType, conversation, mentionUsers, focusComposer } = useChat();
  const place = editPlace(entityType, message.id);
  const { draft, type, end, endSaved } = useDraft(place);
  // A save shows the new text before the server has taken it.
  const [begun] = useState(() => unsentTexts.now().get(place)?.from ?? message.message);
  const [typedPlainly] = useState(() => typedText(message.message, mentionUsers));
  // A draft that was left decides by its own mark, so one typed plainly opens in the plain field
  // again. Without a draft, a formatted message still opens plainly if Enter saves and `typedText`
  // can give it back as typed. Kept as state, so the field doesn't change its kind during the
  // edit.
  const [isMarkup] = useState(() => {
    const left = unsentTexts.now().get(place);
    // Earlier versions edited every message with a tag in it as a formatted one.
    if (left) return !isPlain(left) && holdsTag(left.from ?? message.message);
    return isFormatted(message) && !(enterSaves && typedPlainly !== undefined);
  });
  const [written] = useState((!isMarkup && typedPlainly) || message.message);
  const [isSaving, setIsSaving] = useState(false);
  const text = draft ?? written;
  // Plain text has to be turned into a message before it can be compared with `message.message` or
  // sent.
  const edited = isMarkup ? text : typedMessage(text, mentionUsers);
  const box = useRef<HTMLDivElement>(null);
  // Typing one's way back to the starting text ends the draft, so nothing unsaved is kept for an
  // edit that changes nothing.
  const onType = (typed: string) =>
    typed === written ? end() : type(typed, begun, isMarkup ? undefined : plainMark(typed));

  const leave = () => {
    onClose();
    focusComposer();
  };
  /** What is typed stays with the message, as "Edit not saved". */
  const closeUnsaved = (go: () => void) => {
    // A blank edit can't be saved, so it isn't kept either.
    if (isBlank(edited)) end();
    go();
  };
  // The composer gets the focus only if it was inside this box; a person who is busy elsewhere on
  // the page keeps their place.
  useEscape(
    () => closeUnsaved(box.current!.contains(document.activeElement) ? leave : onClose),
    useContext(BackdropLevel),
  );
  const save = async () => {
    // The button is disabled in these cases, but the Enter key calls `save` directly.
    if (isSaving || isBlank(edited)) return;
    if (edited === message.message) {
      end();
      return leave();
    }
    setIsSaving(true);
    const isSaved = await conversation.edit(message.id, edited, begun);
    setIsSaving(false);
    // After a failure the box stays open with the draft in it, ready for another try.
    if (!isSaved) return;
    // `text` is what this save was started with, not what the field holds by now: when "ab" was
    // sent and "abc" typed during the wait, `endSaved` gets "ab".
    endSaved(text);
    if (!unsentTexts.now().has(place)) leave(); // else more was typed meanwhile
  };

  return (
    <div ref={box} className="tlm-message-field">
      {isMarkup ? (
        <FormattedField text={text} onType={onType} onSave={save} />
      ) : (
        <PlainField text={text} onType={onType} onSave={save} enterSaves={enterSaves} />
      )}
      <IconButton Icon={Check} label="Save" disabled={isSaving || isBlank(edited)} onClick={save} />
      <IconButton Icon={X} label="Cancel" onClick={() => closeUnsaved(leave)} />
    </div>
  );
}

interface FieldProps {
  readonly text: string;
  readonly onType: (text: string) => void;
  readonly onSave: () => void;
}

function PlainField({ text, onType, onSave, enterSaves }: FieldProps & { readonly enterSaves: boolean }) {
  const field = useRef<HTMLTextAreaElement>(null);
  // Puts the caret behind the last character, once on mounting and before the browser paints.
  useLayoutEffect(() => {
    const { value } = field.current!;
    field.current!.setSelectionRange(value.length, value.length);
  }, []);
  const onKeyDown = (event: KeyboardEvent) => {
    // While an input method composes a character, Enter belongs to it and must not save.
    if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
    // Returning without `preventDefault` leaves the key to the text area, which begins a new line.
    if (enterSaves ? event.shiftKey : !event.ctrlKey && !event.metaKey) return;
    event.preventDefault();
    onSave();
  };
  return (
    <TextArea
      ref={field}
      isFocused
      rows={1}
      aria-label="Edit message"
      value={text}
      onChange={(event) => onType(event.target.value)}
      onKeyDown={onKeyDown}
    />
  );
}

function FormattedField({ text, onType, onSave }: FieldProps) {
  return (
    <RichTextEditor
      className="flex-1"
      isFocused
      value={text}
      onChange={(editor) => onType(editor.getHTML())}
      onSubmitEnter={onSave}
    />
  );
}
