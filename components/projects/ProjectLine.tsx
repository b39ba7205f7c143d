import { hasNamesake } from '#core/projects/distinctName.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { type BadgeProject, ProjectBadge } from './ProjectBadge.tsx';

interface ProjectLineProps {
  readonly project: BadgeProject;
  readonly showClient?: boolean;
}

/** What stands in the row of a project, whatever draws the row. One of several projects of a name also says its client. */
export function ProjectLine({ project, showClient = false }: ProjectLineProps) {
  const { name, client_name } = project;
  const isSaid = useSelect('projects', (projects) => hasNamesake(project, projects)) || showClient;
  return (
    <>
      <ProjectBadge project={project} className="min-w-9" />
      <span className="min-w-0 truncate">{name}</span>
      {/* Many clients have a "Website": who cannot see the heading above the row hears the client here. */}
      {client_name && (
        <span className={isSaid ? 'max-w-2/5 flex-none truncate text-11 text-ink-3' : 'sr-only'}>· {client_name}</span>
      )}
    </>
  );
}
