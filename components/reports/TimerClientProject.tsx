import type { Timer } from '#core/records/timer.ts';
import { ClientMark } from '../clients/ClientMark.tsx';
import { useClient } from '../clients/useClient.ts';
import { ProjectBadge } from '../projects/ProjectBadge.tsx';
import { useProject } from '../projects/useProject.ts';

/** A timer's client and project in their colours. */
export function TimerClientProject({ timer }: { readonly timer: Timer }) {
  const client = useClient(timer.client_id);
  const listed = useProject(timer.project_id);
  if (!timer.project_id) return <span className="text-danger-ink">No Project</span>;
  const project = listed ?? { name: timer.project_name ?? '', client_color: null };
  return (
    <>
      {client && (
        <span className="flex items-center gap-1.5 md:mb-1">
          <ClientMark color={client.color} isRound />
          <span className="truncate">{client.name}</span>
        </span>
      )}
      <ProjectBadge
        project={{ ...project, client_color: client?.color || project.client_color }}
        showName
        nameClassName="text-ink-3"
      />
    </>
  );
}
