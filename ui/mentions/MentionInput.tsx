import {
  useId,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
  type InputHTMLAttributes,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  type RefObject,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { isComposing } from '../keyboard/isComposing.ts';
import { optionId } from '../lists/OptionList.tsx';
import { useHighlight } from '../lists/useHighlight.ts';
import { copyLinks, pasteLinks } from './copiedLinks.ts';
import { MentionField } from './MentionField.tsx';
import { MentionSuggestions } from './MentionSuggestions.tsx';
import { findTrigger, replaceText, type MentionPiece } from './mentionText.ts';

interface MentionInputProps<Trigger extends string, Entry extends { readonly id: Id }> extends Omit<
  InputHTMLAttributes<HTMLInputElement>,
  'value' | 'onChange' | 'children'
> {
  /** The field itself; a text area unless it has a single line. */
  readonly ref?: Ref<HTMLInputElement>;
  /** The value, whose links are shown by their names. */
  readonly pieces: readonly MentionPiece[];
  /** `isFromHistory`: somebody has undone a change, or made it again. */
  readonly onType: (value: string, isFromHistory?: boolean) => void;
  readonly singleLine?: boolean;
  /** The characters that offer something at the start of a word, with the names of their lists. */
  readonly triggers: Readonly<Record<Trigger, string>>;
  /** All that a trigger offers. Keep this function and the next while nothing changes. */
  readonly offer: (trigger: Trigger) => readonly Entry[];
  readonly filter: (entries: readonly Entry[], query: string) => readonly Entry[];
  /** Whether Enter takes the first entry. Else the text is meant as it stands, until an arrow key has led to one. */
  readonly isMeant: (first: Entry, query: string) => boolean;
  /** What a pick writes into the value in place of the typed word. */
  readonly toMarkup: (entry: Entry) => string;
  /** Called after `onType`. */
  readonly onPick?: (entry: Entry) => void;
  /** The element that holds the list of suggestions; else the dialog around the text, or the page. */
  readonly host?: RefObject<Element | null> | undefined;
  /** What stands in an entry's row. */
  readonly children: (entry: Entry) => ReactNode;
}

const LIST_KEYS = new Set(['ArrowDown', 'ArrowUp', 'Enter', 'Tab', 'Escape']);

/** A text in which some characters offer people, projects and the like, and what is picked becomes a link. */
export function MentionInput<Trigger extends string, Entry extends { readonly id: Id }>({
  ref,
  pieces,
  onType,
  singleLine = false,
  triggers,
  offer,
  filter,
  isMeant,
  toMarkup,
  onPick,
  host,
  onKeyDown,
  onPaste,
  onSelect,
  onBlur,
  children,
  ...attributes
}: MentionInputProps<Trigger, Entry>) {
  const listId = useId();
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const wordRef = useRef<HTMLElement>(null);

  /** Where suggestions are looked for. Typing begins it; a pick, Escape and the loss of the focus end it. */
  const [caret, setCaret] = useState<number>();
  const word = caret === undefined ? undefined : findTrigger(pieces, caret, Object.keys(triggers) as Trigger[]);
  const trigger = word?.trigger;
  const query = word?.query ?? '';
  const offered = useMemo(() => (trigger ? offer(trigger) : []), [trigger, offer]);
  const entries = useMemo(() => filter(offered, query), [filter, offered, query]);
  const isOpen = entries.length > 0;

  const pick = (entry: Entry) => {
    onType(replaceText(pieces, word!.start, word!.end, toMarkup(entry)));
    setCaret(undefined);
    onPick?.(entry);
  };

  const first = isOpen && isMeant(entries[0]!, query) ? 0 : -1;
  const list = useHighlight(entries.length, (at) => pick(entries[at]!), first);
  const hasReached = list.highlighted >= 0;
  const onKey = (event: KeyboardEvent<HTMLInputElement>) => {
    // The input method's own: its Enter neither picks nor submits.
    if (isComposing(event.nativeEvent)) return event.stopPropagation();
    const isPick = event.key === 'Enter' || event.key === 'Tab';
    const isForList = isOpen && !event.shiftKey && LIST_KEYS.has(event.key) && (hasReached || !isPick);
    if (!isForList) {
      if (isPick) setCaret(undefined); // the text is meant as it stands
      return onKeyDown?.(event);
    }
    event.preventDefault();
    event.stopPropagation();
    if (event.key === 'Escape') setCaret(undefined);
    else if (event.key === 'Tab') pick(entries[list.highlighted]!);
    else list.onKeyDown(event);
  };

  return (
    <>
      <MentionField
        {...attributes}
        {...(singleLine && { role: 'combobox', 'aria-expanded': isOpen })}
        aria-autocomplete="list"
        aria-controls={isOpen ? listId : undefined}
        aria-activedescendant={isOpen && hasReached ? optionId(listId, list.highlighted) : undefined}
        autoComplete="off"
        ref={field}
        pieces={pieces}
        singleLine={singleLine}
        word={isOpen ? word : undefined}
        wordRef={wordRef}
        onType={(value, at, isFromHistory) => {
          onType(value, isFromHistory);
          setCaret(at);
          list.setHighlighted(-1);
        }}
        onKeyDown={onKey}
        onCopy={(event) => copyLinks(event, pieces, triggers)}
        onCut={(event) => copyLinks(event, pieces, triggers)}
        onPaste={(event) => {
          onPaste?.(event); // pictures may be for who asks for the text
          if (!event.defaultPrevented) pasteLinks(event, triggers);
        }}
        onSelect={(event) => {
          const { selectionStart, selectionEnd } = event.currentTarget;
          const isCaret = selectionStart !== null && selectionStart === selectionEnd;
          if (caret !== undefined) setCaret(isCaret ? selectionStart : undefined);
          onSelect?.(event);
        }}
        onBlur={(event) => {
          setCaret(undefined);
          onBlur?.(event);
        }}
      />
      {isOpen && (
        <MentionSuggestions
          id={listId}
          label={triggers[trigger!]}
          entries={entries}
          field={field}
          word={wordRef}
          host={host}
          highlighted={list.highlighted}
          onHighlight={hasReached ? list.setHighlighted : undefined} // a pointer that lies there by chance chooses nothing
          onPick={pick}
          onClose={() => setCaret(undefined)}
        >
          {children}
        </MentionSuggestions>
      )}
    </>
  );
}
