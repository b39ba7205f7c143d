import type { FunctionComponent } from 'react';
import type { Client } from '#core/records/client.ts';

interface ClientWorkspaceInviteProps {
  readonly client: Pick<Client, 'id' | 'name'>;
}

/** Offers a client the company that is kept for it. */
export const ClientWorkspaceInvite: FunctionComponent<ClientWorkspaceInviteProps> = () => null;
