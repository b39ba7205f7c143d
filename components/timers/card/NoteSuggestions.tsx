/*
 * Shows a dropdown at the note field with projects to pick or, once the token has a project, what
 * can be picked within it. The parent holds the highlight and handles the pick; both pass through
 * `list` to `OptionList` untouched. The token's project decides the title, the label and whether a
 * message about missing tasks can appear.
 */
import { useMemo, type RefObject } from 'react';
import type { Project } from '#core/records/project.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { ProjectLine } from '../../projects/ProjectLine.tsx';
import type { NoteToken } from './findNoteToken.ts';
import type { NoteSuggestion } from './useNoteSuggestions.ts';

interface NoteSuggestionsProps {
  readonly id: string;
  /** The note, which keeps the focus. */
  readonly field: RefObject<HTMLElement | null>;
  readonly token: NoteToken<Project>;
  readonly suggestions: readonly NoteSuggestion[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  readonly highlighted: number;
  readonly onHighlight?: (position: number) => void;
  readonly onPick: (suggestion: NoteSuggestion) => void;
  readonly onClose: () => void;
}

/**
 * No entry is marked as the current choice. Being outside the component, the function stays the
 * same one between renders.
 */
const isChosen = () => false;

/** The projects, or the tasks of one, that a timer can be moved to while its note is typed. */
export function NoteSuggestions({
  id,
  field,
  token: { project, query },
  suggestions,
  isLoading,
  hasFailed,
  onClose,
  ...list
}: NoteSuggestionsProps) {
  // The highlight is not among the dependencies, so moving it doesn't build the group anew.
  const groups = useMemo(() => {
    const title = project ? (
      <span className="flex items-center gap-1.5">
        <ProjectBadge project={project} size="xs" />
        <span className="truncate">{project.name}</span>
        {isLoading && <span className="flex-none font-normal">Loading...</span>}
      </span>
    ) : (
      'Select a project to link tasks'
    );
    return [{ key: 'all', title, options: suggestions }];
  }, [project, isLoading, suggestions]);
  // Under a project, a single suggestion is taken to be the entry for the project alone, so one
  // and not zero means that no task was found. Nothing is said during loading, as tasks may still
  // come.
  const isEmpty = project && suggestions.length === 1 && !isLoading;

  // The status line is rendered even when empty, because screen readers announce a text that
  // changes within a region already there.
  return (
    <Dropdown isOpen trigger={field} className="tlm-menu w-[270px]" onClose={onClose}>
      <OptionList
        {...list}
        id={id}
        label={project ? `Tasks of ${project.name}` : 'Projects'}
        groups={groups}
        isChosen={isChosen}
        height={236}
      >
        {(suggestion) => <SuggestionLine suggestion={suggestion} />}
      </OptionList>
      <p role="status" className="text-12 text-ink-3 not-empty:px-2.5 not-empty:py-2">
        {isEmpty && (hasFailed ? 'The tasks could not be loaded.' : `No tasks found${query && ` for "${query}"`}`)}
      </p>
    </Dropdown>
  );
}

function SuggestionLine({ suggestion }: { readonly suggestion: NoteSuggestion }) {
  switch (suggestion.kind) {
    case 'project':
      return <ProjectLine project={suggestion.project} />;
    case 'project only':
      return 'Set project only';
    case 'task':
      return <span className="truncate">{suggestion.task.title}</span>;
  }
}
