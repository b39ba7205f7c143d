import { X } from 'lucide-react';
import { type KeyboardEvent, type Ref, useImperativeHandle, useRef } from 'react';
import { firstWord } from '#components/chat/list/chatTitle.ts';
import type { ChatPartner } from '#core/services/directChats.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { optionId } from '#ui/lists/OptionList.tsx';

interface PeopleFieldProps {
  readonly ref: Ref<HTMLInputElement>;
  readonly picked: readonly ChatPartner[];
  readonly onRemove: (person: ChatPartner) => void;
  readonly search: string;
  readonly onSearch: (text: string) => void;
  readonly onKeyDown: (event: KeyboardEvent) => void;
  /** The list of people that it filters. */
  readonly listId: string;
  readonly highlighted: number;
}

/** Those who are picked, and the search for more of them, in one field. */
export function PeopleField({
  ref,
  picked,
  onRemove,
  search,
  onSearch,
  onKeyDown,
  listId,
  highlighted,
}: PeopleFieldProps) {
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const onKey = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent)) return;
    const last = picked.at(-1);
    if (event.key === 'Backspace' && search === '' && last) onRemove(last);
    else onKeyDown(event);
  };
  return (
    <div className="tlm-form-input flex h-auto min-h-8 flex-wrap items-center gap-1 px-2 py-1">
      {picked.map((person) => (
        <span key={person.id} className="tlm-badge badge-primary max-w-full">
          <span className="truncate">{firstWord(person.name)}</span>
          <button
            type="button"
            tabIndex={-1}
            className="tlm-target"
            aria-label={`Remove ${person.name}`}
            onClick={() => onRemove(person)}
          >
            <X className="tlm-i tlm-i-12" />
          </button>
        </span>
      ))}
      <input
        ref={field}
        role="combobox"
        aria-label="Search people"
        aria-expanded
        aria-autocomplete="list"
        aria-controls={listId}
        aria-activedescendant={highlighted < 0 ? undefined : optionId(listId, highlighted)}
        autoComplete="off"
        className="h-6 min-w-20 flex-1 bg-transparent focus:outline-none"
        placeholder={picked.length === 0 ? 'Search people...' : undefined}
        value={search}
        onChange={(event) => onSearch(event.target.value)}
        onKeyDown={onKey}
      />
    </div>
  );
}
