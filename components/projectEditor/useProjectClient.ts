import { sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useOpenProject } from './openProject.ts';

/** The client that is chosen for the open project. Who may not see the clients knows it from the project. */
export function useProjectClient(): Pick<Client, 'name' | 'color'> | undefined {
  const { fields, saved } = useOpenProject();
  const { client_id, client_company_id } = fields;
  const listed = useSelect('clients', (clients) =>
    clients.find((client) =>
      client_id ? sameId(client.id, client_id) : sameId(client.client_company_id, client_company_id),
    ),
  );
  if (listed || !saved?.project.client_name || !sameId(saved.project.client_id, client_id)) return listed;
  return { name: saved.project.client_name, color: saved.project.client_color };
}
