import type { Records } from '../../records.ts';

/** Where a client talks that has no company of its own yet. Companies have higher numbers. */
export const CLIENT_ROOM = 1;

/** The room in which a client talks with the team; none without a client. */
export function clientRoomOf(clientId: string | null | undefined, { clients }: Pick<Records, 'clients'>) {
  const client = clients.find(({ id }) => id === clientId);
  return client ? (client.client_company_id ?? CLIENT_ROOM) : null;
}
