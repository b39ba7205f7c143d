import { useLayoutEffect, useRef, type InputHTMLAttributes, type Ref, type RefObject } from 'react';
import { findChange, followCaret, toText, type TitlePiece, type TypedTrigger } from './titleMarkup.ts';

interface TitleFieldProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> {
  readonly ref: RefObject<HTMLInputElement | null>;
  readonly pieces: readonly TitlePiece[];
  readonly singleLine: boolean;
  /** Told what the field shows now, and where the caret stands. */
  readonly onType: (text: string, caret: number) => void;
  /** The word under which suggestions stand, and what marks its place. */
  readonly word: TypedTrigger | undefined;
  readonly wordRef: Ref<HTMLElement>;
}

const MARKS = { person: 'bg-[#aeccff] dark:bg-[#2d4a7c]', other: 'bg-[#d1c4e9] dark:bg-[#4a3d6b]' };

/** A field that marks what was picked. The marks lie on a copy of the text under it, which also gives it its height. */
export function TitleField({
  ref: field,
  pieces,
  singleLine,
  onType,
  word,
  wordRef,
  className = '',
  onScroll,
  ...attributes
}: TitleFieldProps) {
  const copy = useRef<HTMLDivElement>(null);
  const text = toText(pieces);

  // React would leave the caret at the end. In a microtask, since the caller may take a pick out of the title at once.
  const isWriting = useRef(false);
  useLayoutEffect(() => {
    let isLatest = true;
    queueMicrotask(() => {
      const input = field.current;
      if (!isLatest || !input || input.value === text) return;
      isWriting.current = true;
      writeText(input, text);
      isWriting.current = false;
    });
    return () => {
      isLatest = false;
    };
  });

  const Field = (singleLine ? 'input' : 'textarea') as 'input';
  const wrapping = singleLine ? 'whitespace-pre' : 'wrap-anywhere whitespace-pre-wrap';
  return (
    <div
      className={`grid min-w-0 grid-cols-1 text-14 font-semibold text-ink *:col-start-1 *:row-start-1 ${attributes.disabled ? 'opacity-50' : ''} ${className}`}
    >
      <div ref={copy} aria-hidden className={`grid overflow-hidden text-transparent select-none ${wrapping}`}>
        <div className="col-start-1 row-start-1">
          {pieces.map(({ kind, text: shown }, at) =>
            kind === 'text' ? (
              shown
            ) : (
              <mark key={at} className={`rounded-chip text-transparent ${MARKS[kind]}`}>
                {shown}
              </mark>
            ),
          )}{' '}
        </div>
        {word && (
          <div className="col-start-1 row-start-1">
            {text.slice(0, word.start)}
            <span ref={wordRef}>{text.slice(word.start, word.end)}</span>
          </div>
        )}
      </div>
      <Field
        {...attributes}
        ref={field}
        defaultValue={text} // what the reset of a form around it goes back to
        {...(singleLine ? { type: 'text' } : { rows: 1 })}
        className="w-full min-w-0 resize-none overflow-hidden bg-transparent outline-none placeholder:font-normal"
        onChange={({ target }) => isWriting.current || onType(target.value, target.selectionEnd ?? target.value.length)}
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
