import type { Timer } from '#core/records/timer.ts';
import { ClientMark } from '../clients/ClientMark.tsx';
import { useClient } from '../clients/useClient.ts';
import { ProjectBadge } from '../projects/ProjectBadge.tsx';
import { useProject } from '../projects/useProject.ts';

type Place = Pick<Timer, 'client_id' | 'client_name' | 'project_id' | 'project_name'>;

/** Client and project of what a report lists, in their colours. */
export function ClientProject({ of: { client_id, client_name, project_id, project_name } }: { readonly of: Place }) {
  const client = useClient(client_id);
  const clientName = client?.name ?? client_name;
  const listed = useProject(project_id);
  const project = listed ?? (project_name ? { name: project_name, client_color: null } : undefined);
  return (
    <>
      {clientName && (
        <span className="flex items-center gap-1.5 md:mb-1">
          <ClientMark color={client?.color ?? null} isRound />
          <span className="truncate">{clientName}</span>
        </span>
      )}
      {project && (
        <ProjectBadge
          project={{ ...project, client_color: client?.color || project.client_color }}
          showName
          nameClassName="text-ink-3"
        />
      )}
    </>
  );
}
