import { Pencil } from 'lucide-react';
import { useContext, useState } from 'react';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { type ClientProject, getClientProjects } from '#core/services/clients.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { setProjectStatus } from './setProjectStatus.ts';

interface ClientProjectsProps {
  readonly client: Client;
  /** Opens the editor of a project, in place of this one. */
  readonly onEdit: (id: Project['id']) => void;
}

/** The client's projects, to be closed, opened again and edited. */
export function ClientProjects({ client, onEdit }: ClientProjectsProps) {
  const store = useContext(StoreContext)!;
  const known = useSelect('projects', (all) => all);
  const { data, isLoading, failure, reload, change } = useRequest(client.id, (signal) =>
    getClientProjects(client.id, {}, signal),
  );
  const [changing, setChanging] = useState<readonly Project['id'][]>([]);
  if (isLoading) return <div className="tlm-skeleton h-24" aria-busy="true" />;

  const loaded: readonly ClientProject[] = data?.projects ?? known.filter(({ client_id }) => client_id === client.id);
  // The ones in the store follow whatever changes elsewhere.
  const projects = loaded.map((project) => ({ ...project, ...known.find(({ id }) => id === project.id) }));

  const toggle = async (project: ClientProject) => {
    const { id } = project;
    if (changing.includes(id)) return;
    setChanging((now) => [...now, id]);
    await setProjectStatus(store, project, project.status === 'open' ? 'closed' : 'open', (status) =>
      change((now) => ({ ...now, projects: now.projects.map((one) => (one.id === id ? { ...one, status } : one)) })),
    );
    setChanging((now) => now.filter((other) => other !== id));
  };

  return (
    <>
      {failure !== undefined && (
        <FailureNotice className="mb-3" onRetry={reload}>
          {failure}
        </FailureNotice>
      )}
      {projects.length > 0 ? (
        <table className="tlm-table w-full [&_td]:align-middle">
          <thead>
            <tr>
              <th>Name</th>
              <th>Acronym</th>
              <th>Status</th>
              <th className="is-num">Actions</th>
            </tr>
          </thead>
          <tbody>
            {projects.map((project) => {
              const { id, name, acronym, status } = project;
              const isOpen = status === 'open';
              return (
                <tr key={id}>
                  <td className="text-13 font-medium wrap-anywhere">{name}</td>
                  <td>{acronym && <ProjectBadge project={{ name, acronym, client_color: client.color }} />}</td>
                  <td>
                    <button
                      type="button"
                      className={`tlm-badge tlm-target uppercase ${isOpen ? 'badge-primary' : 'badge-danger'}`}
                      aria-label={`${isOpen ? 'Close' : 'Open'} ${name}`}
                      aria-busy={changing.includes(id)}
                      {...oncePerPress(() => void toggle(project))}
                    >
                      {status}
                    </button>
                  </td>
                  <td className="is-num">
                    <IconButton Icon={Pencil} label={`Edit ${name}`} onClick={() => onEdit(id)} />
                  </td>
                </tr>
              );
            })}
          </tbody>
        </table>
      ) : (
        failure === undefined && <p className="tlm-empty">No projects exist</p>
      )}
    </>
  );
}
