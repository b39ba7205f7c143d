import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { isUuid, line, readFields } from '../../sentFields.ts';
import { blankClient } from './blankClient.ts';
import { CLIENT_FIELDS } from './clientFields.ts';
import type { ClientRow } from './clientRecords.ts';
import { clientRecord, visibleClients } from './clients.ts';
import { notifyOfClient } from './notifyOfClient.ts';

export const newClient: Routes = {
  'POST clients': {
    for: 'staff',
    names: ['clients.name'],
    answer(call) {
      const sent = call.sent.clients;
      if (typeof sent !== 'object' || !sent) throw invalid({ clients: ['The client is missing.'] });
      const { id, name } = sent as Call['sent'];
      // A page that got no answer sends it again.
      if (call.records.clients.some((client) => client.id === id)) {
        const known = visibleClients(call).find((client) => client.id === id);
        return { clients: clientRecord(found(known, 'Client'), call) };
      }
      if (!isUuid(id)) throw invalid({ id: ['The client needs an id.'] });
      if (!line(name)) throw invalid({ name: ['A client needs a name.'] });
      const fields = readClientFields({ ...call, sent: sent as Call['sent'] });
      return { clients: clientRecord(addClient({ id: String(id), name: line(name)!, ...fields }, call), call) };
    },
  },
};

/** Takes a client in, and brings it into the lists of all who see it. */
export function addClient(fields: Pick<ClientRow, 'id' | 'name'> & Partial<ClientRow>, call: Call): ClientRow {
  const client = { ...blankClient(fields.id, call.me.company_id, fields.name), ...fields };
  call.records.clients.push(client);
  notifyOfClient('NEW_CLIENT', client, call);
  return client;
}

function readClientFields({ sent, me }: Call): Partial<ClientRow> {
  const fields = readFields(CLIENT_FIELDS, sent);
  if (fields.default_client_rate && me.user_role !== 'admin') {
    throw new Refusal(403, 'Only owners change what a client pays.');
  }
  return fields;
}
