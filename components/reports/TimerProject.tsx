import type { Timer } from '#core/records/timer.ts';
import { useClient } from '../clients/useClient.ts';
import { useProject } from '../projects/useProject.ts';
import { isOnProject } from './isOnProject.ts';

/** A timer's project below the name of its client. */
export function TimerProject({ timer }: { readonly timer: Timer }) {
  const project = useProject(timer.project_id);
  const client = useClient(timer.client_id)?.name ?? timer.client_name;
  if (!isOnProject(timer)) return <span className="text-danger-ink">No Project</span>;
  return (
    <>
      {client && <small>{client}</small>}
      {project?.name ?? timer.project_name}
    </>
  );
}
