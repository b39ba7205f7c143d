import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import type { ClientRow } from './clientRecords.ts';
import { clientRecord, visibleClients } from './clients.ts';

/** Brings a client, as each of them may see it, into the lists of all who see it. */
export function notifyOfClient(item_type: 'NEW_CLIENT' | 'UPDATE_CLIENT', client: ClientRow, call: Call): void {
  const { records, notify } = call;
  for (const me of membersPresent(records).filter((reader) =>
    visibleClients({ records, me: reader }).includes(client),
  )) {
    const value = JSON.stringify(clientRecord(client, { records, me }));
    notify(me.user_id, { item_type, value, users_list: [me.user_id] });
  }
}
