import { ChevronDown } from 'lucide-react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import type { MenuProject } from './groupProjects.ts';
import { type BadgeProject, ProjectBadge } from './ProjectBadge.tsx';
import { ProjectSelectMenu } from './ProjectSelectMenu.tsx';

interface ProjectPickerButtonProps<P extends MenuProject> {
  readonly projects?: readonly P[];
  readonly selectedProjectId?: Id | null;
  /** The chosen project as far as it is known while the list lacks it. */
  readonly unlisted?: BadgeProject | undefined;
  readonly onSelect: (project: P) => void;
  readonly onOpen?: () => void;
  readonly placeholder?: string;
  readonly label?: string;
  readonly hasError?: boolean;
  /** Makes it a button with the project's name, where there is room. */
  readonly showName?: boolean;
  /** Badge and name in a field, or in a row, where they look like text until they are used. */
  readonly look?: keyof typeof LOOKS;
  readonly className?: string;
}

const LOOKS = {
  field: 'tlm-form-input tlm-select input-sm text-left',
  row: 'tlm-quiet-input text-left',
};
const BUTTON = 'tlm-btn btn-secondary min-w-0 gap-2';
const BADGE = 'tlm-target inline-flex flex-none rounded-chip align-middle';

/** The badge of the chosen project, which opens the menu to choose another one. */
export function ProjectPickerButton<P extends MenuProject>({
  projects,
  selectedProjectId,
  unlisted,
  onSelect,
  onOpen,
  placeholder = 'Project',
  label = 'Project',
  hasError = false,
  look,
  showName = look !== undefined,
  className = '',
}: ProjectPickerButtonProps<P>) {
  const selected = projects?.find(({ id }) => sameId(id, selectedProjectId)) ?? unlisted;
  return (
    <DropdownButton
      aria-label={[label, showName && selected?.name, look && !selected && placeholder].filter(Boolean).join(': ')}
      aria-invalid={hasError}
      className={`${look ? LOOKS[look] : showName ? BUTTON : BADGE} aria-expanded:*:pointer-events-none ${hasError ? 'ring-2 ring-danger' : ''} ${className}`}
      isSticky
      onOpen={onOpen}
      panelLabel="Projects"
      panelClassName=""
      panel={(close) => (
        <ProjectSelectMenu
          projects={projects}
          selectedProjectId={selectedProjectId}
          onSelect={(project) => {
            close();
            onSelect(project);
          }}
          onClose={close}
        />
      )}
    >
      {selected ? (
        <ProjectBadge project={selected} showName={showName} />
      ) : look ? (
        <span className="text-ink-3">{placeholder}</span>
      ) : (
        <span
          className="tlm-project"
          style={{ backgroundColor: DEFAULT_CLIENT_COLOR, color: getTextColor(DEFAULT_CLIENT_COLOR) }}
        >
          {placeholder}
        </span>
      )}
      {showName && !look && <ChevronDown className="tlm-i tlm-i-14 flex-none" />}
    </DropdownButton>
  );
}
