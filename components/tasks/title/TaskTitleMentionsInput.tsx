import {
  useEffectEvent,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type InputHTMLAttributes,
  type KeyboardEvent,
  type Ref,
  type RefObject,
} from 'react';
import type { TaskPriority } from '#core/records/task.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { optionId } from '#ui/lists/OptionList.tsx';
import { useHighlight } from '#ui/lists/useHighlight.ts';
import {
  filterTitleEntries,
  listTitleEntries,
  TRIGGERS,
  type TitleEntry,
  type TitlePerson,
  type TitleTag,
} from './titleEntries.ts';
import { TitleField } from './TitleField.tsx';
import { findTrigger, readTitle, replaceText, toMarkup, typeInto } from './titleMarkup.ts';
import { TitleSuggestions } from './TitleSuggestions.tsx';

interface TaskTitleMentionsInputProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> {
  /** The field itself. */
  readonly ref?: Ref<HTMLElement>;
  /** The title; what was picked stands in it as "@[display](id)" until the caller takes it out. */
  readonly value: string;
  readonly onChange: (event: { readonly target: { readonly value: string } }) => void;
  /** Offered after "@". */
  readonly users?: readonly TitlePerson[];
  /** Offered after "["; the store's unless given. */
  readonly tags?: readonly TitleTag[] | null;
  readonly onAddUser?: (id: number, display: string) => void;
  readonly onAddPriority?: (id: TaskPriority, display: string) => void;
  readonly onAddTag?: (id: number, display: string) => void;
  readonly onProject?: (id: string, display: string) => void;
  /** Without it ";" offers nothing. */
  readonly onClient?: (id: string, display: string) => void;
  readonly singleLine?: boolean;
  /** The element that holds the list of suggestions; else the dialog around the title, or the page. */
  readonly suggestionsPortalRef?: RefObject<Element | null>;
}

const NOBODY: readonly TitlePerson[] = [];
const LIST_KEYS = new Set(['ArrowDown', 'ArrowUp', 'Enter', 'Tab', 'Escape']);

/**
 * The line in which a task's title is typed. "@", "!", "[", ":" and ";" offer people, priorities, tags and so on. Where
 * it shows one task after another, give it the task's id as `key`: undo would lead back into the title of the last one.
 */
export function TaskTitleMentionsInput({
  ref,
  value,
  onChange,
  users = NOBODY,
  tags,
  onAddUser,
  onAddPriority,
  onAddTag,
  onProject,
  onClient,
  singleLine = true,
  suggestionsPortalRef,
  onKeyDown,
  onSelect,
  onBlur,
  ...attributes
}: TaskTitleMentionsInputProps) {
  const { state } = useAppContext();
  const { projects, clients } = state;
  const me = state.userData?.companyUser.id;
  const offeredTags = tags ?? state.tags;
  const listId = useId();
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const wordRef = useRef<HTMLElement>(null);

  /** Where suggestions are looked for. Typing begins it; a pick, Escape and the loss of the focus end it. */
  const [caret, setCaret] = useState<number>();
  const pieces = readTitle(value.replace(/\r\n|[\r\n]/g, singleLine ? ' ' : '\n'), users); // as the field holds lines
  const word = caret === undefined ? undefined : findTrigger(pieces, caret);
  const trigger = word?.trigger === ';' && !onClient ? undefined : word?.trigger;
  const query = word?.query ?? '';
  const offered = useMemo(
    () => (trigger ? listTitleEntries(trigger, { people: users, tags: offeredTags, projects, clients }) : []),
    [trigger, users, offeredTags, projects, clients],
  );
  const entries = useMemo(() => filterTitleEntries(offered, query, me), [offered, query, me]);
  const isOpen = entries.length > 0;

  const [picked, setPicked] = useState<TitleEntry>();
  const pick = (entry: TitleEntry) => {
    const markup = toMarkup(entry.id, entry.display);
    onChange({ target: { value: replaceText(pieces, word!.start, word!.end, markup) } });
    setCaret(undefined);
    setPicked({ ...entry });
  };
  // Told once the caller has drawn the new title, so that it finds the markup in the one it holds.
  const report = useEffectEvent((entry: TitleEntry) => {
    const { kind, id, display } = entry;
    if (kind === 'person') onAddUser?.(id, display);
    else if (kind === 'priority') onAddPriority?.(id, display);
    else if (kind === 'tag') onAddTag?.(id, display);
    else if (kind === 'project') onProject?.(id, display);
    else onClient?.(id, display);
  });
  useLayoutEffect(() => {
    if (picked) report(picked);
  }, [picked]);

  const list = useHighlight(entries.length, (at) => pick(entries[at]!));
  const onKey = (event: KeyboardEvent<HTMLInputElement>) => {
    // The input method's own: its Enter neither picks nor submits.
    if (isComposing(event.nativeEvent)) return event.stopPropagation();
    if (!isOpen || event.shiftKey || !LIST_KEYS.has(event.key)) return onKeyDown?.(event);
    event.preventDefault();
    event.stopPropagation();
    if (event.key === 'Escape') setCaret(undefined);
    else if (event.key === 'Tab') pick(entries[list.highlighted]!);
    else list.onKeyDown(event);
  };

  return (
    <>
      <TitleField
        {...attributes}
        {...(singleLine && { role: 'combobox', 'aria-expanded': isOpen })}
        aria-autocomplete="list"
        aria-controls={isOpen ? listId : undefined}
        aria-activedescendant={isOpen ? optionId(listId, list.highlighted) : undefined}
        autoComplete="off"
        ref={field}
        pieces={pieces}
        singleLine={singleLine}
        word={isOpen ? word : undefined}
        wordRef={wordRef}
        onType={(text, at) => {
          onChange({ target: { value: typeInto(pieces, text, at) } });
          setCaret(at);
          list.setHighlighted(0);
        }}
        onKeyDown={onKey}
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
        <TitleSuggestions
          id={listId}
          label={TRIGGERS[trigger!]}
          entries={entries}
          field={field}
          word={wordRef}
          host={suggestionsPortalRef}
          highlighted={list.highlighted}
          onHighlight={list.setHighlighted}
          onPick={pick}
          onClose={() => setCaret(undefined)}
        />
      )}
    </>
  );
}
