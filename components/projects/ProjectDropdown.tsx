import { useMemo, type ComponentProps } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import { ProjectSelectMenu } from './ProjectSelectMenu.tsx';

type ButtonProps = Omit<ComponentProps<typeof DropdownButton>, 'onSelect' | 'panel' | 'panelLabel' | 'panelClassName'>;

interface ProjectDropdownProps extends ButtonProps {
  readonly selectedProjectId: Id | null | undefined;
  readonly onSelect: (project: Project) => void;
  /** Offers only open projects; a switch in the menu changes it. */
  readonly activeOnly: boolean;
  readonly onActiveToggle: () => void;
  /** In place of the menu's width. */
  readonly menuClassName?: string;
}

/** A field that shows a project, as its caller draws it, and opens the menu of all of them. */
export function ProjectDropdown({
  selectedProjectId,
  onSelect,
  activeOnly,
  onActiveToggle,
  menuClassName,
  isSticky = true,
  ...button
}: ProjectDropdownProps) {
  const { projects } = useAppContext().state;
  const offered = useMemo(
    () => (activeOnly ? projects.filter(({ status }) => status === 'open') : projects),
    [projects, activeOnly],
  );
  return (
    <DropdownButton
      {...button}
      panelLabel="Projects"
      panelClassName=""
      isSticky={isSticky}
      panel={(close) => (
        <ProjectSelectMenu
          className={menuClassName}
          projects={offered}
          selectedProjectId={selectedProjectId}
          onSelect={(project) => {
            close();
            onSelect(project);
          }}
          onClose={close}
          showActiveToggle
          activeOnly={activeOnly}
          onActiveToggle={onActiveToggle}
        />
      )}
    />
  );
}
