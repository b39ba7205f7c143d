import { ChevronDown } from 'lucide-react';
import { useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { MenuProject } from '../../projects/groupProjects.ts';
import { DropdownButton } from '../../overlay/DropdownButton.tsx';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { ProjectSelectMenu } from '../../projects/ProjectSelectMenu.tsx';

type PickerProject = MenuProject & Pick<Project, 'status'>;

interface GitSettingsProjectPickerProps<P extends PickerProject> {
  readonly projects?: readonly P[];
  /** The id of the chosen one; empty for none. */
  readonly value: string;
  readonly onChange: (id: string, project: P) => void;
  readonly placeholder?: string;
  /** Lets closed projects be listed as well. */
  readonly showActiveToggle?: boolean;
}

const NONE: readonly never[] = [];

/** A wide field that shows the chosen project by name and opens the menu of projects. */
export function GitSettingsProjectPicker<P extends PickerProject>({
  projects = NONE,
  value,
  onChange,
  placeholder = 'Select a project',
  showActiveToggle = false,
}: GitSettingsProjectPickerProps<P>) {
  const [isActiveOnly, setIsActiveOnly] = useState(true);
  const selected = projects.find(({ id }) => sameId(id, value));
  const offered = useMemo(
    () => (showActiveToggle && isActiveOnly ? projects.filter(({ status }) => status === 'open') : projects),
    [projects, showActiveToggle, isActiveOnly],
  );
  return (
    <DropdownButton
      aria-label={`Select Project${selected ? `: ${selected.name}` : ''}`}
      className="tlm-form-input flex items-center gap-2 pr-3 text-left"
      panelLabel="Projects"
      panelClassName=""
      panel={(close) => (
        <ProjectSelectMenu
          className="w-[360px] max-w-full"
          projects={offered}
          selectedProjectId={value}
          onSelect={(project) => {
            close();
            onChange(project.id, project);
          }}
          onClose={close}
          showActiveToggle={showActiveToggle}
          activeOnly={isActiveOnly}
          onActiveToggle={() => setIsActiveOnly(!isActiveOnly)}
        />
      )}
    >
      <span className={`flex min-w-0 flex-1 ${selected ? '' : 'font-normal text-ink-3'}`}>
        {selected ? <ProjectBadge project={selected} showName /> : placeholder}
      </span>
      <ChevronDown className="tlm-i tlm-i-12 text-field" />
    </DropdownButton>
  );
}
