import { membersPresent } from '../../admit.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { amount, isEmpty, isUuid, isYes, line, oneOf, orNone, readFields, text, webAddress } from '../../sentFields.ts';
import { blankClient } from './blankClient.ts';
import type { ClientRow } from './clientRecords.ts';
import { clientRecord, visibleClients } from './clients.ts';

export const newClient: Routes = {
  'POST clients': {
    for: 'staff',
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
function addClient(fields: Pick<ClientRow, 'id' | 'name'> & Partial<ClientRow>, call: Call): ClientRow {
  const { records, notify } = call;
  const client = { ...blankClient(fields.id, call.me.company_id, fields.name), ...fields };
  records.clients.push(client);
  for (const me of membersPresent(records).filter((reader) =>
    visibleClients({ records, me: reader }).includes(client),
  )) {
    const value = JSON.stringify(clientRecord(client, { records, me }));
    notify(me.user_id, { item_type: 'NEW_CLIENT', value, users_list: [me.user_id] });
  }
  return client;
}

function readClientFields({ sent, me }: Call): Partial<ClientRow> {
  const { default_client_rate: rate, ...others } = sent;
  if (me.user_role !== 'admin' && !isEmpty(rate)) throw new Refusal(403, 'Only owners change what a client pays.');
  return readFields(READERS, isEmpty(rate) ? others : sent);
}

const READERS = {
  representative_name: line,
  email: line,
  accounting_email: line,
  phone: line,
  url: orNone(webAddress),
  address1: line,
  address2: line,
  city: line,
  state: line,
  zip: line,
  tax_id: line,
  color: line,
  source: line,
  invoice_notes: text,
  status: oneOf('lead', 'new', 'active', 'nurturing', 'churn-risk', 'dormant', 'inactive', 'archived'),
  default_client_rate: amount,
  email_on_invoice_paid: isYes,
} satisfies { [Field in keyof ClientRow]?: (value: unknown) => ClientRow[Field] };
