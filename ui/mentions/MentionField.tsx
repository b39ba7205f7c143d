import { useLayoutEffect, useRef, useState, type InputHTMLAttributes, type Ref, type RefObject } from 'react';
import { findChange, followCaret, toText, typeInto, type MentionPiece, type TypedTrigger } from './mentionText.ts';

interface MentionFieldProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> {
  readonly ref: RefObject<HTMLInputElement | null>;
  readonly pieces: readonly MentionPiece[];
  readonly singleLine: boolean;
  /** Called with the new value, where the caret stands in the text, and whether the browser's history led there. */
  readonly onType: (value: string, caret: number, isFromHistory: boolean) => void;
  /** The word under which suggestions stand, and what marks its place. */
  readonly word: TypedTrigger | undefined;
  readonly wordRef: Ref<HTMLElement>;
}

/**
 * A field that colours what was picked. Its own letters are transparent: those that are seen stand on a copy of the text
 * under it, which also gives it its height.
 */
export function MentionField({
  ref: field,
  pieces,
  singleLine,
  onType,
  word,
  wordRef,
  className = '',
  onScroll,
  ...attributes
}: MentionFieldProps) {
  const copy = useRef<HTMLDivElement>(null);
  const text = toText(pieces);
  const [first] = useState(text);
  const value = pieces.map(({ markup }) => markup).join('');

  // React would leave the caret at the end. In a microtask, since the caller may take a pick out of the text at once.
  const isWriting = useRef(false);
  /** What texts with links stood for, since undoing and redoing bring back nothing but their letters. */
  const shown = useRef(new Map<string, string>());
  /** Where the caret stood in texts that were replaced here: undoing that would select the part that comes back. */
  const carets = useRef(new Map<string, number>());
  /** The last step through the browser's history, and the value that it led to. */
  const step = useRef<{ readonly command?: 'undo' | 'redo'; readonly to?: string }>({});
  useLayoutEffect(() => {
    let isLatest = true;
    queueMicrotask(() => {
      const input = field.current;
      if (!isLatest || !input) return;
      if (value !== text) shown.current.set(text, value);
      const { command, to } = step.current;
      step.current = {};
      if (input.value === text) return;
      // Undone to the moment before typed or pasted markup became a link, which it would do again.
      if (command && to === value && document.execCommand(command)) return;
      carets.current.set(input.value, input.selectionEnd ?? input.value.length);
      isWriting.current = true;
      writeText(input, text);
      isWriting.current = false;
    });
    return () => {
      isLatest = false;
    };
  });

  const type = (input: HTMLInputElement, inputType: string | undefined) => {
    const command = inputType === 'historyUndo' ? 'undo' : inputType === 'historyRedo' ? 'redo' : undefined;
    const before = command && carets.current.get(input.value);
    if (before !== undefined) input.setSelectionRange(before, before);
    const caret = input.selectionEnd ?? input.value.length;
    const to = (command && shown.current.get(input.value)) ?? typeInto(pieces, input.value, caret);
    step.current = command ? { command, to } : {};
    onType(to, caret, command !== undefined);
  };

  const Field = (singleLine ? 'input' : 'textarea') as 'input';
  const wrapping = singleLine ? 'whitespace-pre' : 'wrap-anywhere whitespace-pre-wrap';
  return (
    <div
      className={`grid min-w-0 grid-cols-1 text-ink *:col-start-1 *:row-start-1 ${attributes.disabled ? 'opacity-50' : ''} ${className}`}
    >
      <div ref={copy} aria-hidden className={`grid overflow-hidden select-none ${wrapping}`}>
        <div className="col-start-1 row-start-1">
          {pieces.map(({ mark, text: part }, at) =>
            mark ? (
              <mark key={at} className={`rounded-chip ${mark}`}>
                {part}
              </mark>
            ) : (
              part
            ),
          )}{' '}
        </div>
        {word && (
          <div className="invisible col-start-1 row-start-1">
            {text.slice(0, word.start)}
            <span ref={wordRef}>{text.slice(word.start, word.end)}</span>
          </div>
        )}
      </div>
      <Field
        {...attributes}
        ref={field}
        // What the reset of a form around it goes back to. In a text area, each change of it would be a step of undo.
        defaultValue={singleLine ? text : first}
        {...(singleLine ? { type: 'text' } : { rows: 1 })}
        className="w-full min-w-0 resize-none overflow-hidden bg-transparent text-transparent caret-ink outline-none placeholder:font-normal"
        onChange={({ target, nativeEvent }) =>
          isWriting.current || type(target, (nativeEvent as Partial<InputEvent>).inputType)
        }
        onScroll={(event) => {
          copy.current!.scrollLeft = event.currentTarget.scrollLeft;
          onScroll?.(event);
        }}
      />
    </div>
  );
}

/** Changes the text as typing would: the browser's undo goes back through it, and would mix up what it had not noticed. */
function writeText(input: HTMLInputElement, text: string): void {
  const isFocused = document.activeElement === input;
  const caret = followCaret(input.value, text, input.selectionEnd ?? 0);
  if (isFocused) {
    const { start, end, inserted } = findChange(input.value, text);
    input.setSelectionRange(start, end);
    document.execCommand?.('insertText', false, inserted);
  }
  if (input.value !== text) input.value = text;
  if (isFocused) input.setSelectionRange(caret, caret);
}
