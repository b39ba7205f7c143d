import {
  useId,
  useImperativeHandle,
  useMemo,
  useState,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  type RefObject,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { OptionList, optionId } from '#ui/lists/OptionList.tsx';
import { useCombobox } from '#ui/lists/useCombobox.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';

export interface SuggestionKeys {
  /** Answers whether the key was meant for the list. */
  readonly onKeyDown: (event: KeyboardEvent) => boolean;
}

interface SuggestionListProps<Option extends { readonly id: Id }> {
  readonly ref: Ref<SuggestionKeys>;
  readonly field: RefObject<HTMLTextAreaElement | null>;
  /** The box over which the list opens. */
  readonly box: RefObject<HTMLElement | null>;
  readonly label: string;
  readonly title?: string;
  /** Who types on has chosen nothing yet: the list is as it was at first when this changes. */
  readonly typed: string;
  /** At least one. */
  readonly options: readonly Option[];
  /** Enter takes the first option; else one that an arrow key has led to. */
  readonly isFirstMeant: boolean;
  readonly onPick: (option: Option) => void;
  readonly onClose: () => void;
  /** What stands in an option's row. */
  readonly children: (option: Option) => ReactNode;
}

/** What can be chosen while somebody types on. The focus and the keys stay with the text. */
export function SuggestionList<Option extends { readonly id: Id }>({
  ref,
  field,
  box,
  label,
  title,
  typed,
  options,
  isFirstMeant,
  onPick,
  onClose,
  children,
}: SuggestionListProps<Option>) {
  const [reached, setReached] = useState<{ readonly typed: string; readonly position: number }>();
  const first = isFirstMeant ? 0 : -1;
  const position = reached?.typed === typed ? Math.min(reached.position, options.length - 1) : first;
  const setPosition = (next: number) => setReached({ typed, position: next });
  const groups = useMemo(() => [{ key: 'all', title, options }], [title, options]);
  const listId = useId();
  const hasReached = position >= 0;
  useCombobox(field.current!, listId, true, hasReached ? optionId(listId, position) : undefined);

  useImperativeHandle(ref, () => ({
    onKeyDown: ({ key, shiftKey }) => {
      if (hasReached && (key === 'Enter' || (key === 'Tab' && !shiftKey))) onPick(options[position]!);
      else if (key === 'ArrowDown') setPosition(Math.min(position + 1, options.length - 1));
      else if (key === 'ArrowUp') setPosition(Math.max(position - 1, 0));
      else return false;
      return true;
    },
  }));

  return (
    <Dropdown isOpen trigger={field} anchor={box.current!} placement="top-start" gap={6} onClose={onClose}>
      <OptionList
        id={listId}
        label={label}
        groups={groups}
        isChosen={() => false}
        onPick={onPick}
        highlighted={position}
        onHighlight={hasReached ? setPosition : undefined} // a pointer that lies there by chance chooses nothing
        height={256}
        className="w-65 max-w-full"
      >
        {children}
      </OptionList>
    </Dropdown>
  );
}
