import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';

interface ProjectHeaderProps {
  /** With all that the server knows of it; none while that is on its way. */
  readonly project: Project | undefined;
  readonly onEdit: () => void;
}

export function ProjectHeader({ project, onEdit }: ProjectHeaderProps) {
  if (!project) return <div className="tlm-skeleton h-8.5 w-92.5" />;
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
