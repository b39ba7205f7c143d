import { useMemo, useState, type ReactNode, type RefObject } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { OptionList } from '../lists/OptionList.tsx';
import { Dropdown } from '../overlay/Dropdown.tsx';

interface MentionSuggestionsProps<Entry extends { readonly id: Id }> {
  readonly id: string;
  readonly label: string;
  readonly entries: readonly Entry[];
  /** The text, which keeps the focus. */
  readonly field: RefObject<HTMLElement | null>;
  /** The typed word that it hangs on. */
  readonly word: RefObject<Element | null>;
  /** The element that holds it; else the dialog around the text, or the page. */
  readonly host: RefObject<Element | null> | undefined;
  readonly highlighted: number;
  readonly onHighlight: ((position: number) => void) | undefined;
  readonly onPick: (entry: Entry) => void;
  readonly onClose: () => void;
  /** What stands in an entry's row. */
  readonly children: (entry: Entry) => ReactNode;
}

const isChosen = () => false;

/** The list under a typed trigger. */
export function MentionSuggestions<Entry extends { readonly id: Id }>({
  id,
  label,
  entries,
  field,
  word,
  host,
  onClose,
  children,
  ...props
}: MentionSuggestionsProps<Entry>) {
  const [container] = useState(() => host?.current);
  const groups = useMemo(() => [{ key: label, options: entries }], [label, entries]);
  const anchor = useMemo(
    () => ({
      getBoundingClientRect: () => word.current?.getBoundingClientRect() ?? new DOMRect(),
      get contextElement() {
        return word.current ?? undefined;
      },
    }),
    [word],
  );
  return (
    <Dropdown
      isOpen
      trigger={field}
      anchor={anchor}
      container={container}
      className="tlm-menu w-[250px]"
      onClose={onClose}
    >
      <OptionList id={id} label={label} groups={groups} isChosen={isChosen} height={292} {...props}>
        {children}
      </OptionList>
    </Dropdown>
  );
}
