/*
 * Draws the search field, whose text the parent holds. Typing passes each new value up, while the
 * X button and the Escape key share one way to empty the field.
 */
import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';

interface SearchLineProps {
  readonly text: string;
  readonly onChange: (text: string) => void;
}

/** Finds chats by their names, also those that are not in the lists yet. */
export function SearchLine({ text, onChange }: SearchLineProps) {
  const field = useRef<HTMLInputElement>(null);
  const clear = () => {
    onChange('');
    // The X button vanishes with the text and would take the focus along, so the focus moves to
    // the field. The field is rendered in every case, so its ref is set by the time of a click or
    // key press.
    field.current!.focus();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // Escape is left to others when there is nothing to clear: with "map" typed, the first press
    // empties the field and a second one gets past this handler. While an input method composes a
    // character, the key belongs to that method.
    if (event.key !== 'Escape' || text === '' || isComposing(event.nativeEvent)) return;
    event.preventDefault(); // the drawer stays
    clear();
  };
  return (
    <div className="relative mx-4 flex-none">
      <Search className="tlm-i pointer-events-none absolute inset-y-0 left-2.5 my-auto text-ink-3" />
      <TextInput
        ref={field}
        size="sm"
        aria-label="Search chats"
        placeholder="Search chats by name, project, client..."
        className="w-full pr-8! pl-8.5!"
        value={text}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={onKeyDown}
      />
      {text !== '' && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-icon btn-sm absolute! inset-y-0 right-1 my-auto"
          aria-label="Clear search"
          title="Clear search"
          onClick={clear}
        >
          <X className="tlm-i" />
        </button>
      )}
    </div>
  );
}
