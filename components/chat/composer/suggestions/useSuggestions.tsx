import { type KeyboardEvent, type RefObject, useMemo, useRef, useState } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { ProjectLine } from '#components/projects/ProjectLine.tsx';
import { colorForId } from '#core/lib/colors.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ChatPerson } from '../../chatRoom.ts';
import { editField } from '../editField.ts';
import { answerAsked, type Asked, askedFor, projectsFor } from './askedFor.ts';
import { findCandidates } from './mentionCandidates.ts';
import { projectCode, projectReference, taskReference } from './references.ts';
import { SuggestionList, type SuggestionKeys } from './SuggestionList.tsx';
import { TaskPicker } from './TaskPicker.tsx';

interface SuggestionsOptions {
  readonly field: RefObject<HTMLTextAreaElement | null>;
  /** The box over which lists open. */
  readonly box: RefObject<HTMLElement | null>;
  readonly people: readonly ChatPerson[];
}

/** Offers people, projects and tasks where a message begins to name one. */
export function useSuggestions({ field, box, people }: SuggestionsOptions) {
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
    const edit = answerAsked(input.value, asked!, chosen);
    editField(input, edit);
    setAsked(undefined);
    return edit;
  }

  function chooseProject(project: Project) {
    const typed = `${projectCode(project)}: `;
    const { start } = answer(typed);
    setAsked({ kind: 'tasks', project, start, typed, query: '' });
  }

  /** What was typed into the search may have been meant for the message. */
  function closeTasks(searched: string) {
    const { start, typed } = asked!;
    if (searched) answer(`${typed.trimEnd()} ${searched}`);
    else field.current!.focus();
    closedAt.current = start;
    setAsked(undefined);
  }

  const shared = { ref: keys, field, box, onClose: close };
  return {
    /** For each change of the text. */
    follow({ value, selectionEnd }: HTMLTextAreaElement) {
      const next = askedFor(value.slice(0, selectionEnd), projects);
      const isClosed = next !== undefined && next.start === closedAt.current;
      if (!isClosed) closedAt.current = undefined;
      setAsked(isClosed ? undefined : next);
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

    /** Whether the key was meant for a list; undefined when one is open without anything to choose. */
    onKeyDown(event: KeyboardEvent): boolean | undefined {
      if (!asked || asked.kind === 'tasks') return false;
      return keys.current ? keys.current.onKeyDown(event) : undefined;
    },

    list: (
      <>
        {candidates.length > 0 && (
          <SuggestionList
            {...shared}
            label="People"
            query={asked!.query}
            options={candidates}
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
            query={asked!.query}
            options={offered}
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
            onPick={(task) => answer(`${task ? taskReference(task) : projectReference(asked.project)} `)}
            onClose={closeTasks}
          />
        )}
      </>
    ),
  };
}
