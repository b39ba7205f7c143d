/*
 * Draws the controls that narrow the chats and reports each choice to the parent, which holds the
 * filters. Picking a project, a status or the unread box calls `onChange` with just the field
 * concerned, and the new state comes back through `filters`. The project is picked from a
 * searchable menu in a dropdown, whose query stays local to that menu.
 */
import { useId, useMemo, useState } from 'react';
import { groupProjects, searchProjects } from '#components/projects/groupProjects.ts';
import { ProjectLine } from '#components/projects/ProjectLine.tsx';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { RadioInput } from '#ui/forms/RadioInput.tsx';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import type { ChatFilters } from '../lists/chatLists.ts';

/**
 * An `undefined` status means no narrowing, so "None" is the checked choice until another is
 * picked. `as const` keeps the statuses as literal types, which lets them pass as `ChatFilters`
 * values.
 */
const STATUSES = [
  { status: undefined, label: 'None' },
  { status: 'completed', label: 'Completed' },
  { status: 'closed', label: 'Closed' },
] as const;

interface FilterPanelProps {
  /**
   * Has to be the id that the filter button names in `aria-controls`, or assistive technology
   * can't link the two.
   */
  readonly id: string;
  readonly filters: ChatFilters;
  /**
   * Gets only the fields that change, to be merged over the others. A field present with the value
   * `undefined` is a change too: this is how a project or status is cleared, so the receiver must
   * not skip such keys.
   */
  readonly onChange: (filters: Partial<ChatFilters>) => void;
}

/** Narrows the chats to a project, to tasks of a status, and to what is unread. */
export function FilterPanel({ id, filters, onChange }: FilterPanelProps) {
  const { project, status, unreadOnly } = filters;
  // A generated name ties the radios into one group and keeps them apart from radio groups
  // elsewhere on the page.
  const radios = useId();
  // The reset button names only the fields that are edited in this panel, so the tab and the
  // search text stay as they are.
  return (
    <div
      id={id}
      role="group"
      aria-label="Filter"
      className="mx-4 my-2 grid flex-none gap-3 rounded-control bg-canvas p-3"
    >
      <DropdownButton
        aria-label={project ? `Project: ${project.name}` : 'Select Project'}
        className={`tlm-form-input input-sm tlm-select truncate text-left ${project ? 'is-filtering' : ''}`}
        panelLabel="Projects"
        panelClassName=""
        panel={(close) => (
          <ProjectMenu
            chosen={project}
            onClose={close}
            onPick={(picked) => {
              // The dropdown hands in `close`, and picking has to call it here: `ProjectMenu` gets
              // the two as separate callbacks and doesn't close by itself.
              close();
              onChange({ project: picked });
            }}
          />
        )}
      >
        {project?.name ?? 'Select Project'}
      </DropdownButton>
      <div role="radiogroup" aria-label="Status" className="flex flex-wrap gap-x-4 gap-y-2">
        {STATUSES.map((choice) => (
          <label key={choice.label} className="flex items-center gap-2 text-12 font-medium">
            <RadioInput
              name={radios}
              checked={status === choice.status}
              onChange={() => onChange({ status: choice.status })}
            />
            {choice.label}
          </label>
        ))}
      </div>
      <label className="flex items-center gap-2 text-12 font-medium">
        <Checkbox checked={unreadOnly} onChange={() => onChange({ unreadOnly: !unreadOnly })} />
        Show Unread
      </label>
      <button
        type="button"
        className="tlm-btn btn-secondary w-full"
        onClick={() => onChange({ project: undefined, status: undefined, unreadOnly: false })}
      >
        Reset
      </button>
    </div>
  );
}

interface ProjectMenuProps {
  readonly chosen: Project | undefined;
  readonly onPick: (project: Project) => void;
  readonly onClose: () => void;
}

function ProjectMenu({ chosen, onPick, onClose }: ProjectMenuProps) {
  const { projects } = useAppContext().state;
  // Narrows the menu and not the chats, which is why it isn't part of the filters.
  const [query, setQuery] = useState('');
  // Grouping depends on the projects alone, so typing doesn't repeat it. Only open projects are
  // offered; the button above takes its text from `filters`, so it can still name a chosen project
  // that is no longer in this list.
  const groups = useMemo(() => groupProjects(projects.filter(({ status }) => status === 'open')), [projects]);
  // Runs again for a new query, over groups that were already built.
  const found = useMemo(() => searchProjects(groups, query), [groups, query]);
  return (
    <div className="tlm-menu w-[280px]">
      <SearchPicker
        label="Projects"
        placeholder="Search Project"
        query={query}
        onQuery={setQuery}
        groups={found}
        emptyText="No Projects Available"
        isChosen={({ id }) => sameId(id, chosen?.id)}
        onPick={onPick}
        onClose={onClose}
        height={290}
      >
        {(project) => <ProjectLine project={project} />}
      </SearchPicker>
    </div>
  );
}
