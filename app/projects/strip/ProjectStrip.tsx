import { Plus, Search } from 'lucide-react';
import { memo } from 'react';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import { ProjectSelectMenu } from '#components/projects/ProjectSelectMenu.tsx';
import type { Project } from '#core/records/project.ts';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { PageDialog } from '../usePageDialog.ts';
import { ProjectButtons } from './ProjectButtons.tsx';

interface ProjectStripProps {
  readonly projects: readonly Project[];
  readonly chosenId: Project['id'] | undefined;
  readonly onChoose: (id: Project['id']) => void;
  readonly withInactive: boolean;
  readonly showInactive: (isOn: boolean) => void;
  readonly onOpen: (dialog: PageDialog) => void;
}

/** One line with everything that leads to a project. */
export const ProjectStrip = memo(function ProjectStrip({
  projects,
  chosenId,
  onChoose,
  withInactive,
  showInactive,
  onOpen,
}: ProjectStripProps) {
  const isGuest = useIsGuest();
  const isEmpty = projects.length === 0;
  return (
    <div className="flex items-center gap-1.5">
      {isGuest ? null : isEmpty ? (
        <>
          <button
            type="button"
            data-tour="add-project-button"
            className="tlm-btn btn-primary flex-none"
            onClick={() => onOpen('addProject')}
          >
            <Plus className="tlm-i" />
            Add Project
          </button>
          <button type="button" className="tlm-btn btn-secondary flex-none" onClick={() => onOpen('importProjects')}>
            Import Projects
          </button>
        </>
      ) : (
        <HoverTooltip text="Add project" className="inline-flex">
          <button
            type="button"
            className="tlm-btn btn-secondary btn-icon size-7"
            aria-label="Add project"
            onClick={() => onOpen('addProject')}
          >
            <Plus className="tlm-i tlm-i-14" />
          </button>
        </HoverTooltip>
      )}
      <ToggleSwitch
        className="mx-1.5 flex-none first:ml-0 [&>span]:text-12 [&>span]:text-ink-2"
        text="Inactive"
        isChecked={withInactive}
        onToggle={() => showInactive(!withInactive)}
      />
      {!isEmpty && (
        <>
          <DropdownButton
            aria-label="Find project"
            className="tlm-btn btn-secondary h-7 flex-none text-12 text-ink-2"
            panelLabel="Projects"
            panelClassName=""
            isSticky
            panel={(close) => (
              <ProjectSelectMenu
                projects={projects}
                selectedProjectId={chosenId}
                onSelect={({ id }) => {
                  close();
                  onChoose(id);
                }}
                onClose={close}
              />
            )}
          >
            <HoverTooltip text="Find project" className="inline-flex">
              <Search className="tlm-i tlm-i-14" />
            </HoverTooltip>
            <span className="@max-[639px]:hidden">Find project</span>
          </DropdownButton>
          <span className="mx-1.5 h-5 w-px flex-none bg-line" />
          <ProjectButtons projects={projects} chosenId={chosenId} onChoose={onChoose} />
        </>
      )}
    </div>
  );
});
