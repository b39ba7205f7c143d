import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';

interface ProjectHeaderProps {
  readonly project: Project;
  readonly onEdit: () => void;
}

export function ProjectHeader({ project, onEdit }: ProjectHeaderProps) {
  return (
    <header className="flex min-h-8.5 items-center gap-4">
      <h1 className="text-20 font-semibold" data-title={project.name}>
        <button type="button" onClick={onEdit}>
          {formatClientProjectTitle(project.client_name, project.name)}
        </button>
      </h1>
    </header>
  );
}
