import { useEffect, useImperativeHandle, useRef, type KeyboardEvent, type Ref } from 'react';
import { TextInput } from '../forms/TextInput.tsx';
import { holds } from '../overlay/openers.ts';
import { optionId } from './OptionList.tsx';

interface OptionSearchProps {
  readonly ref?: Ref<HTMLInputElement>;
  readonly placeholder: string;
  readonly value: string;
  /** The person is typing it right now; else it is from an earlier search, and typed over. */
  readonly isBegun?: boolean;
  readonly onChange: (text: string) => void;
  readonly onKeyDown: (event: KeyboardEvent) => void;
  /** The `OptionList` that it filters. */
  readonly listId: string;
  /** The option that Enter would pick; -1 when there is none. */
  readonly highlighted?: number;
  /** How long after its appearance it takes the focus: the panel around it has come in by then. */
  readonly focusAfterMs: number;
}

/** Whether the person is in a dialog already that was opened from the panel around the field. */
function hasGoneOn(field: Element): boolean {
  const panel = field.closest('[role="dialog"]');
  const now = document.activeElement;
  return panel !== null && !panel.contains(now) && holds(panel, now);
}

/** The search field over an `OptionList`. */
export function OptionSearch({
  ref,
  placeholder,
  value,
  isBegun = false,
  onChange,
  onKeyDown,
  listId,
  highlighted = -1,
  focusAfterMs,
}: OptionSearchProps) {
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current!, []);
  useEffect(() => {
    const takeFocus = () => {
      stopWaiting();
      if (hasGoneOn(field.current!)) return;
      field.current!.focus({ preventScroll: true });
      const { value: found } = field.current!;
      field.current!.setSelectionRange(isBegun ? found.length : 0, found.length);
    };
    // Who types at once loses nothing: a letter goes to the field that has the focus once its key was heard.
    const onEarlyKey = (event: globalThis.KeyboardEvent) => {
      if (!/^\S$/.test(event.key) || event.ctrlKey || event.metaKey || event.altKey) return;
      event.stopPropagation(); // it is no shortcut of the page
      takeFocus();
    };
    const stopWaiting = () => {
      clearTimeout(timer);
      document.removeEventListener('keydown', onEarlyKey, true);
    };
    const timer = setTimeout(takeFocus, focusAfterMs);
    document.addEventListener('keydown', onEarlyKey, true);
    return stopWaiting;
  }, [focusAfterMs, isBegun]);

  return (
    <TextInput
      ref={field}
      size="sm"
      role="combobox"
      aria-label={placeholder}
      aria-expanded
      aria-autocomplete="list"
      aria-controls={listId}
      aria-activedescendant={highlighted < 0 ? undefined : optionId(listId, highlighted)}
      autoComplete="off"
      placeholder={placeholder}
      value={value}
      onChange={(event) => onChange(event.target.value)}
      onKeyDown={(event) => {
        // Shortcuts of the page don't hear what is typed here; Escape goes to the topmost layer, this one's own.
        if (event.key !== 'Escape') event.stopPropagation();
        onKeyDown(event);
      }}
    />
  );
}
