import type { Records } from '../../records.ts';

/** The ids of the clients that a filter means: it names one by its company, or by its own id where it has none. */
export function namedClients(name: string, { clients }: Pick<Records, 'clients'>): ReadonlySet<string | null> {
  const named = clients.filter(({ id, client_company_id }) => id === name || String(client_company_id) === name);
  return new Set(named.map(({ id }) => id));
}
