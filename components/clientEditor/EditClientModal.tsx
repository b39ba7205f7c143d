import type { FunctionComponent } from 'react';
import type { Client } from '#core/records/client.ts';

export type ClientTab = 'snapshot' | 'details' | 'projects' | 'contracts';

interface EditClientModalProps {
  /** From `useAllClients`: with its people and the senders that are watched. */
  readonly client: Client;
  /** The one that it opens on; its details without. */
  readonly tab?: ClientTab | undefined;
  readonly onClose: () => void;
  /** Called once the server has the client's new details, which the store has by then. */
  readonly onUpdated: (client: Client) => void;
}

/** All that the company keeps about a client. */
export const EditClientModal: FunctionComponent<EditClientModalProps> = () => null;
