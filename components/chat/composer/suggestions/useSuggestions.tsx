import { type KeyboardEvent, type RefObject, useMemo, useRef, useState } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { ProjectLine } from '#components/projects/ProjectLine.tsx';
import { colorForId } from '#core/lib/colors.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ChatPerson } from '../../chatRoom.ts';
import { editField } from '../editField.ts';
import { applyEdit } from '../textEdit.ts';
import { answerAsked, type Asked, askedFor, projectsFor, writtenOf } from './askedFor.ts';
import { isMeant } from './isMeant.ts';
import { findCandidates } from './mentionCandidates.ts';
import { projectCode, projectReference, taskReference } from './references.ts';
import { SuggestionList, type SuggestionKeys } from './SuggestionList.tsx';
import { TaskPicker } from './TaskPicker.tsx';

interface SuggestionsOptions {
  readonly field: RefObject<HTMLTextAreaElement | null>;
  /** The box over which lists open. */
  readonly box: RefObject<HTMLElement | null>;
  readonly people: readonly ChatPerson[];
  /** Told the whole text while a part of it is being written in the search field. */
  readonly onWrite: (text: string) => void;
}

/** Offers people, projects and tasks where a message begins to name one. */
export function useSuggestions({ field, box, people, onWrite }: SuggestionsOptions) {
  const projects = useSelect('projects', (all) => all);
  const [asked, setAsked] = useState<Asked>();
  /** Where somebody has closed a list: it stays closed while they type on. */
  const closedAt = useRef<number>(undefined);
  const keys = useRef<SuggestionKeys>(null);

  const candidates = useMemo(
    () => (asked?.kind === 'people' ? findCandidates(people, asked.query) : []),
    [asked, people],
  );
  const offered = useMemo(
    () => (asked?.kind === 'projects' ? projectsFor(asked.query, projects) : []),
    [asked, projects],
  );

  function close() {
    closedAt.current = asked?.start;
    setAsked(undefined);
  }

  function answer(chosen: string) {
    const input = field.current!;
    const written = takeFromSearch();
    const edit = answerAsked(input.value, written, chosen);
    editField(input, edit);
    setAsked(undefined);
    return edit;
  }

  /** What was typed into the search comes into the text, so that undoing a choice leads back to it. */
  function takeFromSearch(): Asked {
    const typed = writtenOf(asked!);
    if (typed !== asked!.typed) editField(field.current!, answerAsked(field.current!.value, asked!, typed));
    return { ...asked!, typed };
  }

  function chooseProject(project: Project) {
    const { title } = asked!;
    const typed = `${projectCode(project)}: ${title}`;
    const { start } = answer(typed);
    setAsked({ kind: 'tasks', project, start, typed, title, query: title });
  }

  /** What is typed into the search may be meant for the message, which has it from the first letter on. */
  function search(query: string) {
    const next = { ...asked!, query };
    const { value } = field.current!;
    setAsked(next);
    onWrite(applyEdit(value, answerAsked(value, next, writtenOf(next))));
  }

  function chooseTask(task: Task | undefined) {
    if (asked?.kind !== 'tasks') return;
    const reference = task ? taskReference(task) : projectReference(asked.project);
    const words = task ? '' : asked.query.trim();
    answer(words ? `${reference} ${words} ` : `${reference} `); // whoever takes it for sent types on
  }

  function closeTasks() {
    takeFromSearch();
    field.current!.focus();
    closedAt.current = asked!.start;
    setAsked(undefined);
  }

  const shared = { ref: keys, field, box, onClose: close };
  return {
    /** What is being written stands in the search field, and not yet in the text. */
    isSearching: asked?.kind === 'tasks',

    /** For each change of the text. */
    follow({ value, selectionEnd }: HTMLTextAreaElement, isComposed: boolean) {
      const next = askedFor(value.slice(0, selectionEnd), projects);
      const isClosed = next !== undefined && next.start === closedAt.current;
      if (!isClosed) closedAt.current = undefined;
      // The search takes the focus, which would break off a word that is being composed.
      setAsked(isClosed || (isComposed && next?.kind === 'tasks') ? undefined : next);
    },

    /** Once the message is sent. */
    end() {
      closedAt.current = undefined;
      setAsked(undefined);
    },

    /** Who goes on in the text is done with the search. */
    onPress() {
      if (asked?.kind === 'tasks') closeTasks();
    },

    /** Closes the list when the caret leaves what it is for. */
    onSelect() {
      if (!asked || asked.kind === 'tasks') return;
      if (field.current!.selectionEnd !== asked.start + asked.typed.length) setAsked(undefined);
    },

    onBlur() {
      // Once the focus has arrived elsewhere: a list that closes before would take it back.
      setTimeout(() => {
        if (document.activeElement !== field.current) setAsked((now) => (now?.kind === 'tasks' ? now : undefined));
      });
    },

    /** Whether the key was meant for a list. */
    onKeyDown: (event: KeyboardEvent): boolean => keys.current?.onKeyDown(event) ?? false,

    list: (
      <>
        {candidates.length > 0 && (
          <SuggestionList
            {...shared}
            label="People"
            typed={asked!.typed}
            options={candidates}
            isFirstMeant={isMeant(asked!, candidates[0]!)}
            onPick={({ name }) => answer(`@${name} `)}
          >
            {(person) => (
              <>
                <UserAvatar
                  user={person}
                  color={person.color || colorForId(person.id)}
                  size="sm"
                  showTooltip={false}
                  aria-hidden
                />
                <span className="truncate">{person.name}</span>
              </>
            )}
          </SuggestionList>
        )}
        {offered.length > 0 && (
          <SuggestionList
            {...shared}
            label="Projects"
            title="Select a project to link tasks"
            typed={asked!.typed}
            options={offered}
            isFirstMeant={isMeant(asked!, offered[0]!)}
            onPick={chooseProject}
          >
            {(project) => <ProjectLine project={{ ...project, client_color: project.client_color || project.color }} />}
          </SuggestionList>
        )}
        {asked?.kind === 'tasks' && (
          <TaskPicker
            key={`${asked.project.id} ${asked.start}`}
            field={field}
            box={box}
            project={asked.project}
            query={asked.query}
            onSearch={search}
            onPick={chooseTask}
            onClose={closeTasks}
          />
        )}
      </>
    ),
  };
}
