import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { ProjectButton } from './ProjectButton.tsx';

interface ProjectButtonsProps {
  readonly projects: readonly Project[];
  readonly chosenId: Project['id'] | undefined;
  readonly onChoose: (id: Project['id']) => void;
}

export function ProjectButtons({ projects, chosenId, onChoose }: ProjectButtonsProps) {
  return (
    <div role="toolbar" aria-label="Projects" className="flex min-w-0 flex-1 gap-1.5 overflow-x-auto p-2">
      {projects.map((project) => (
        <ProjectButton key={project.id} project={project} isChosen={sameId(project.id, chosenId)} onChoose={onChoose} />
      ))}
    </div>
  );
}
