import { CircleAlert } from 'lucide-react';
import { useLayoutEffect, useRef, useState, type FocusEvent, type KeyboardEvent, type ReactNode } from 'react';
import { isComposing } from '../keyboard/isComposing.ts';
import { Spinner } from '../loading/Spinner.tsx';

/** What can be edited in its place. */
export interface Editable<Value> {
  /** What it is, for people who don't see the column or the line that it stands in. */
  readonly label: string;
  readonly value: Value;
  /** The value as it is shown, and as it stands in the field at first. */
  readonly text: string;
  /** The value of a typed text; undefined or NaN when it can't be read, which restores the old one. */
  readonly read: (text: string) => Value | undefined;
  /** Resolves to whether it has succeeded, and tells of a failure. */
  readonly save: (value: Value) => Promise<boolean>;
  /** Draws a field of another kind than a line of text. */
  readonly children?: (text: string, onText: (text: string) => void) => ReactNode;
}

interface EditFieldProps<Value> extends Editable<Value> {
  /** Told whether the focus was still in the field, which is over now. */
  readonly onClose: (hadFocus: boolean) => void;
}

/**
 * The open field of something that is edited in its place. Enter and leaving it save what has changed, Escape restores.
 * After a failure it stays open with its text, to be tried again.
 */
export function EditField<Value>({ label, value, text, read, save, onClose, children }: EditFieldProps<Value>) {
  const area = useRef<HTMLDivElement>(null);
  const [first] = useState(text); // it may change meanwhile, by somebody else
  const [typed, setTyped] = useState(text);
  const [state, setState] = useState<'typing' | 'saving' | 'refused'>('typing');
  const isSaving = state === 'saving';
  const onText = (next: string) => !isSaving && setTyped(next);
  useLayoutEffect(() => {
    const field = area.current!.querySelector('input')!;
    field.focus({ preventScroll: true });
    field.select();
  }, []);

  const close = () => onClose(area.current?.contains(document.activeElement) ?? false);
  const finish = async () => {
    if (isSaving) return;
    const next = typed === first ? undefined : read(typed);
    if (next === undefined || Number.isNaN(next) || next === value) return close();
    setState('saving');
    try {
      if (await save(next)) return close();
    } catch (error) {
      console.error('[Form] Something broke while it was saved:', error);
    }
    setState('refused');
  };

  const onBlur = ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Who changes to another window has not left the field.
    const isWithin = [relatedTarget, document.activeElement].some((element) => currentTarget.contains(element));
    if (!isWithin) void finish();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if ((event.key !== 'Enter' && event.key !== 'Escape') || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    event.stopPropagation(); // the dialog or drawer around it stays
    if (event.key === 'Enter') void (event.repeat || finish());
    else if (!isSaving) close();
  };

  return (
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- it hears what is done in the field
    <div ref={area} data-edit-field className="flex items-center gap-1" onBlur={onBlur} onKeyDown={onKeyDown}>
      {children?.(typed, onText) ?? (
        <input
          className="tlm-quiet-input"
          aria-label={label}
          aria-invalid={state === 'refused'}
          value={typed}
          onChange={(event) => onText(event.target.value)}
        />
      )}
      {isSaving && <Spinner />}
      {state === 'refused' && (
        <CircleAlert className="tlm-i tlm-i-14 flex-none text-danger-ink" aria-label="Not saved" />
      )}
    </div>
  );
}
