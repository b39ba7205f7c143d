import { X } from 'lucide-react';
import { useId, useMemo, useState, type Ref } from 'react';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { useHighlight } from '#ui/forms/useHighlight.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { OptionSearch } from '#ui/lists/OptionSearch.tsx';
import { groupProjects, type MenuProject, searchProjects } from './groupProjects.ts';
import { ProjectLine } from './ProjectLine.tsx';

interface ProjectSelectMenuProps<P extends MenuProject> {
  readonly ref?: Ref<HTMLDivElement>;
  /** Keep the same list while nothing changes: it is sorted once. */
  readonly projects?: readonly P[];
  readonly selectedProjectId?: Id | null;
  /** The menu never closes itself. */
  readonly onSelect: (project: P) => void;
  readonly onClose: () => void;
  readonly showActiveToggle?: boolean;
  /** Only shown: the caller gives the projects that it stands for. */
  readonly activeOnly?: boolean;
  readonly onActiveToggle?: () => void;
  /** In place of the width. */
  readonly className?: string;
}

const NONE: readonly never[] = [];

/** A searchable menu of projects by client, to be shown in a dropdown. */
export function ProjectSelectMenu<P extends MenuProject>({
  ref,
  projects = NONE,
  selectedProjectId,
  onSelect,
  onClose,
  showActiveToggle = false,
  activeOnly = false,
  onActiveToggle,
  className = 'w-[250px]',
}: ProjectSelectMenuProps<P>) {
  const listId = useId();
  const [query, setQuery] = useState('');
  const groups = useMemo(() => groupProjects(projects), [projects]);
  const found = useMemo(() => searchProjects(groups, query), [groups, query]);
  const count = found.reduce((sum, { options }) => sum + options.length, 0);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(count, (at) =>
    onSelect(found.flatMap(({ options }) => options)[at]!),
  );

  return (
    <div ref={ref} className={`tlm-menu ${className}`}>
      <div className="tlm-menu-head">
        <OptionSearch
          placeholder="Search projects..."
          value={query}
          onChange={(text) => {
            setQuery(text);
            setHighlighted(0);
          }}
          onKeyDown={onKeyDown}
          listId={listId}
          highlighted={highlighted}
          focusAfterMs={100}
        />
        {showActiveToggle && (
          <ToggleSwitch isChecked={activeOnly} onToggle={() => onActiveToggle?.()} aria-label="Active projects only" />
        )}
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={onClose}>
          <X className="tlm-i" />
        </button>
      </div>
      <OptionList
        id={listId}
        label="Projects"
        groups={found}
        emptyText="No projects found"
        isChosen={({ id }) => sameId(id, selectedProjectId)}
        onPick={onSelect}
        highlighted={highlighted}
        height={290}
      >
        {(project) => <ProjectLine project={project} />}
      </OptionList>
    </div>
  );
}
