/*
 * Lets somebody write below a text while the editor isn't there. What is typed is kept as whole
 * versions of the field, the last of which it shows, and `onChange` gets the text's markup with
 * these words behind it. RichTextEditor calls `leave` again and again until it returns a start;
 * the text, versions, pictures and marked place in it are what the editor goes on from. Pictures
 * are only collected here, not uploaded.
 */
import { type ChangeEvent, type ClipboardEvent, type Ref, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { useFieldFocus } from '#ui/forms/useFieldFocus.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { closeMarkup, type PlainStart, writeLines } from './plainStart.ts';
import type { RichTextEditorProps } from './RichTextEditor.tsx';

export interface PlainFieldHandle {
  /** What the editor takes over; nothing while somebody composes a word or holds the mouse down. */
  readonly leave: () => PlainStart | undefined;
}

export interface PlainFieldProps extends RichTextEditorProps {
  readonly placeholder: string;
}

/** In milliseconds: what is typed after it can be undone by itself, as in the editor. */
const PAUSE = 500;

/**
 * `marked` is left out because the selection is read from the field itself, at the moment of
 * leaving.
 */
interface Written extends Omit<PlainStart, 'marked'> {
  /** Of the last change. */
  readonly at: number;
}

/** The text, and a plain field below it whose words belong to the text, while there is no editor. */
export function PlainField({
  ref,
  handle,
  hasFailed,
  value,
  chatStatus,
  placeholder,
  className = '',
  isFocused = false,
  onChange,
  onSubmitEnter,
  onBlur,
  ...props
}: PlainFieldProps & { readonly handle?: Ref<PlainFieldHandle>; readonly hasFailed: boolean }) {
  const [written, setWritten] = useState<Written>();
  const field = useFieldFocus<HTMLTextAreaElement>(isFocused, undefined);
  const isWithinWord = useRef(false);
  // What was written counts only for the `chatStatus` it was written under; with another one the
  // field starts afresh from `value`. Until then `html` stays as it was at the first change, so a
  // parent that passes the result of `onChange` back as `value` doesn't get the words twice.
  const isCurrent = written !== undefined && Object.is(written.chatStatus, chatStatus);
  const current: Written = isCurrent ? written : { chatStatus, html: value ?? '', steps: [], pictures: [], at: 0 };
  const { html, steps, pictures } = current;
  const words = steps.at(-1) ?? '';
  const above = useMemo(() => closeMarkup(html), [html]);

  const type = ({ target, timeStamp, nativeEvent }: ChangeEvent<HTMLTextAreaElement>) => {
    const isUndone = (nativeEvent as InputEvent).inputType === 'historyUndo'; // else the editor's undo would bring it back
    // A change within the pause replaces the last version, a later one is added. With "Hel" at
    // 1000, "Hello" at 1300 leaves one version; "Hello you" at 1900 comes 600 after that and makes
    // a second.
    const former = isUndone || timeStamp - current.at < PAUSE ? steps.slice(0, -1) : steps;
    // Undoing from "ab" to "a" drops "ab" and finds "a" already last, so it isn't added again.
    const newest = former.at(-1) === target.value ? [] : [target.value];
    setWritten({ ...current, steps: [...former, ...newest], at: timeStamp });
    // An empty field gives back `html` itself, not the closed markup, so that an untouched text
    // stays the same to the letter.
    const changed = target.value ? above + writeLines(target.value) : html;
    onChange?.({ getHTML: () => changed });
  };
  const addPictures = (files: Iterable<File>) => setWritten({ ...current, pictures: [...pictures, ...files] });
  const paste = (event: ClipboardEvent) => {
    const { files } = event.clipboardData;
    const pasted = [...files].filter((file) => file.type.startsWith('image/'));
    // Where words come along with the pictures, the browser pastes the words as usual.
    if (pasted.length === 0 || event.clipboardData.getData('text/plain').trim()) return;
    event.preventDefault();
    addPictures(pasted);
  };
  const focus = () => {
    field.current!.focus();
    field.current!.setSelectionRange(words.length, words.length);
  };

  useImperativeHandle(ref, () => ({ insertFiles: (files) => addPictures(files ?? []), focus }));
  // Without a list of dependencies the handle is renewed on every draw, so `leave` sees the latest
  // words and pictures.
  useImperativeHandle(handle, () => ({
    leave() {
      const { value: newest, selectionStart, selectionEnd, selectionDirection } = field.current!;
      const isPressed = field.current!.closest('.tlm-editor:active') !== null; // a click would have no end, and no focus
      // A field that differs from `words` holds a change that isn't drawn yet; leaving now would
      // lose it.
      if (isWithinWord.current || isPressed || newest !== words) return;
      // The field reports the smaller offset first. Marked backwards from 7 to 2 it says 2 and 7,
      // which becomes anchor 7 and head 2.
      const [anchor, head] =
        selectionDirection === 'backward' ? [selectionEnd, selectionStart] : [selectionStart, selectionEnd];
      const marked = isFocused && steps.length === 0 ? ('end' as const) : { anchor, head };
      // Without `marked` the editor doesn't take the focus, so it is passed on only if the field
      // has it.
      return { chatStatus, html, steps, pictures, ...(document.activeElement === field.current && { marked }) };
    },
  }));

  return (
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-static-element-interactions -- keys reach the field itself
    <div
      className={`tlm-editor ${className}`}
      onClick={({ target }) => {
        // A click that follows a link, lands in the field or ends the marking of text must not
        // move the cursor.
        const isForItself = (target as Element).closest('a, textarea') || !getSelection()!.isCollapsed;
        if (!isForItself) focus();
      }}
    >
      <div className="tlm-editor-tools min-h-9 items-center px-5!">
        <p role="status" className={`text-12 ${hasFailed ? 'text-danger-ink' : 'tlm-editor-wait text-ink-3'}`}>
          {hasFailed ? "The editor didn't load. " : 'The editor is loading. '}
          {above ? 'You can write below the text.' : 'You can write without it.'}
          {pictures.length > 0 && ' Pictures wait for it.'}
        </p>
      </div>
      <div className="tlm-editor-text">
        <div className="tlm-rich-text flex flex-col">
          {above && <SafeHtml html={above} />}
          <textarea
            ref={field}
            rows={1}
            className="tlm-editor-field"
            aria-label={placeholder}
            aria-invalid={props['aria-invalid']}
            aria-describedby={props['aria-describedby']}
            placeholder={above ? 'Write more' : placeholder}
            value={words}
            onChange={type}
            onPaste={paste}
            onBlur={onBlur}
            onCompositionStart={() => void (isWithinWord.current = true)}
            onCompositionEnd={() => void (isWithinWord.current = false)}
            onKeyDown={(event) => {
              if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey)) return;
              // The keys are swallowed even while a word is composed; only the submitting is left
              // out then.
              event.preventDefault();
              if (!isComposing(event.nativeEvent)) onSubmitEnter?.();
            }}
          />
        </div>
      </div>
    </div>
  );
}
