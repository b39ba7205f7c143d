import {
  useCallback,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useState,
  type InputHTMLAttributes,
  type Ref,
  type RefObject,
} from 'react';
import type { Project } from '#core/records/project.ts';
import type { TaskPriority } from '#core/records/task.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { MentionInput } from '#ui/mentions/MentionInput.tsx';
import {
  filterTitleEntries,
  isMeant,
  listTitleEntries,
  TRIGGERS,
  type TitleEntry,
  type TitlePerson,
  type TitleTag,
  type Trigger,
} from './titleEntries.ts';
import { TitleEntryLine } from './TitleEntryLine.tsx';
import { readTitle, toMarkup } from './titleMarkup.ts';

export interface TitleChange {
  readonly target: { readonly value: string };
  /** Somebody has undone a change, or made it again. */
  readonly isFromHistory?: boolean | undefined;
}

interface TaskTitleMentionsInputProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> {
  /** The field itself. */
  readonly ref?: Ref<HTMLElement>;
  /** The title; what was picked stands in it as "@[display](id)" until the caller takes it out. */
  readonly value: string;
  readonly onChange: (event: TitleChange) => void;
  /** Offered after "@". */
  readonly users?: readonly TitlePerson[];
  /** Offered after "["; the store's unless given. */
  readonly tags?: readonly TitleTag[] | null;
  /** Offered after ":"; the store's open ones unless given. */
  readonly projects?: readonly Project[];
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
  projects: givenProjects,
  onAddUser,
  onAddPriority,
  onAddTag,
  onProject,
  onClient,
  singleLine = true,
  suggestionsPortalRef,
  className = '',
  ...attributes
}: TaskTitleMentionsInputProps) {
  const { state } = useAppContext();
  const { projects: storedProjects, clients } = state;
  const projects = useMemo(
    () => givenProjects ?? storedProjects.filter(({ status }) => status === 'open'),
    [givenProjects, storedProjects],
  );
  const me = state.userData?.companyUser.id;
  const offeredTags = tags ?? state.tags;
  const hasClients = onClient !== undefined;
  const offer = useCallback(
    (trigger: Trigger) =>
      trigger === ';' && !hasClients
        ? []
        : listTitleEntries(trigger, { people: users, tags: offeredTags, projects, clients }),
    [hasClients, users, offeredTags, projects, clients],
  );
  const filter = useCallback(
    (entries: readonly TitleEntry[], query: string) => filterTitleEntries(entries, query, me),
    [me],
  );

  const [picked, setPicked] = useState<TitleEntry>();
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

  return (
    <MentionInput
      {...attributes}
      ref={ref as Ref<HTMLInputElement>}
      className={`text-14 font-semibold ${className}`}
      pieces={readTitle(value.replace(/\r\n|[\r\n]/g, singleLine ? ' ' : '\n'), users)} // as the field holds lines
      onType={(title, isFromHistory) => onChange({ target: { value: title }, isFromHistory })}
      singleLine={singleLine}
      triggers={TRIGGERS}
      offer={offer}
      filter={filter}
      isMeant={isMeant}
      toMarkup={({ id, display }) => toMarkup(id, display)}
      onPick={(entry) => setPicked({ ...entry })}
      host={suggestionsPortalRef}
    >
      {(entry) => <TitleEntryLine entry={entry} />}
    </MentionInput>
  );
}
