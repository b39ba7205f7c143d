import { useEffect, useRef, type KeyboardEvent } from 'react';
import { optionId } from './OptionList.tsx';
import { TextInput } from './TextInput.tsx';

interface OptionSearchProps {
  readonly placeholder: string;
  readonly value: string;
  readonly onChange: (text: string) => void;
  readonly onKeyDown: (event: KeyboardEvent) => void;
  /** The `OptionList` that it filters. */
  readonly listId: string;
  /** The option that Enter would pick, if any. */
  readonly highlighted?: number;
  /** How long after its appearance it takes the focus: the panel around it has come in by then. */
  readonly focusAfterMs: number;
}

/** The search field over an `OptionList`. */
export function OptionSearch({
  placeholder,
  value,
  onChange,
  onKeyDown,
  listId,
  highlighted,
  focusAfterMs,
}: OptionSearchProps) {
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus({ preventScroll: true }), focusAfterMs);
    return () => clearTimeout(timer);
  }, [focusAfterMs]);

  return (
    <TextInput
      ref={field}
      size="sm"
      role="combobox"
      aria-label={placeholder}
      aria-expanded
      aria-autocomplete="list"
      aria-controls={listId}
      aria-activedescendant={highlighted === undefined ? undefined : optionId(listId, highlighted)}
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
