import { isEqualObject } from '#core/lib/equality.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { line, readFields, Unreadable } from '../../sentFields.ts';
import { findAccount } from '../accounts/accounts.ts';
import type { InviteRow } from '../accounts/invitationRecords.ts';
import { keepEarnedRates } from '../time/keepEarnedRates.ts';
import { CLIENT_FIELDS } from './clientFields.ts';
import type { ClientRow, ClientUserRow } from './clientRecords.ts';
import { clientRecord, visibleClients } from './clients.ts';
import { notifyOfClient } from './notifyOfClient.ts';

/** What people change of a client. */
export const clientChanges: Routes = {
  'PUT clients/<id>': {
    for: 'staff',
    names: ['name'],
    answer(call) {
      const { records, path } = call;
      const client = found(
        visibleClients(call).find(({ id }) => id === path.id),
        'Client',
      );
      const { users, ...fields } = readFields(READERS, call.sent);
      checkLinks(client, { ...client, ...fields }, call);
      const allowed = withoutOwnersFields(fields, client, call);
      if (users) keepUsers(users, client, call);
      const changed = change(records.clients, client, allowed);
      notifyOfClient('UPDATE_CLIENT', changed, call);
      return { clients: clientRecord(changed, call) };
    },
  },
};

/** Some things are for owners. A form that members send may hold what they saw of them. */
function withoutOwnersFields(fields: Partial<ClientRow>, client: ClientRow, call: Call): Partial<ClientRow> {
  if (call.me.user_role === 'admin') return fields;
  const seen = clientRecord(client, call);
  const others = { ...fields };
  for (const name of OWNERS_FIELDS) {
    if (name in fields && !isEqualObject(fields[name], seen[name])) throw new Refusal(403, ONLY_OWNERS);
    delete others[name];
  }
  return others;
}

const ONLY_OWNERS = 'Only owners change how a client is billed, where it came from and whose mail is watched.';
const OWNERS_FIELDS = [
  'default_client_rate',
  'invoice_notes',
  'accounting_email',
  'email_on_invoice_paid',
  'billable_client_id',
  'source',
  'watch_emails',
  'watch_domains',
] as const;

/** Ends the links of all other people to the client, with their rates for it. */
function keepUsers(ids: readonly number[], client: ClientRow, call: Call): void {
  const { records, me } = call;
  const isGone = (link: (typeof records.clientUsers)[number]) =>
    link.client_id === client.id && !ids.includes(link.company_user_id);
  if (!records.clientUsers.some(isGone)) return;
  if (me.user_role !== 'admin') throw new Refusal(403, 'Only owners take people off a client.');
  const gone = records.clientUsers.filter(isGone);
  keepEarnedRates(gone, (terms) => terms.client?.id === client.id, call);
  records.clientUsers = records.clientUsers.filter((link) => !isGone(link));
  withdrawInvites(gone, client, records);
}

/** Else an older invitation would lead people back who were taken off a client. */
function withdrawInvites(links: readonly ClientUserRow[], client: ClientRow, records: Records): void {
  const people = records.companyUsers.filter(({ id }) => links.some((link) => link.company_user_id === id));
  const isTheirs = ({ email }: InviteRow) => {
    const account = findAccount(records, email);
    return people.some(({ user_id }) => user_id === account?.id);
  };
  records.invites = records.invites.filter((invite) => invite.client_id !== client.id || !isTheirs(invite));
}

/** Only a client that belongs to another one has its invoices sent elsewhere, and not on from there. */
function checkLinks(known: ClientRow, { id, parent_client_id, billable_client_id }: ClientRow, call: Call): void {
  if (parent_client_id === known.parent_client_id && billable_client_id === known.billable_client_id) return;
  const others = visibleClients(call).filter((client) => client.id !== id);
  if (parent_client_id && !others.some((client) => client.id === parent_client_id)) {
    throw invalid({ parent_client_id: ['Choose another client.'] });
  }
  const payer = others.find((client) => client.id === billable_client_id);
  if (billable_client_id && (!parent_client_id || !payer || payer.billable_client_id)) {
    throw invalid({ billable_client_id: ['This client cannot get the invoices.'] });
  }
}

function clientName(value: unknown): string {
  const name = line(value);
  if (!name) throw new Unreadable('A client needs a name.');
  return name;
}

/** Typed with commas, or a list. */
const listed = (value: unknown) =>
  String(value ?? '')
    .toLowerCase()
    .split(/[\s,;]+/)
    .filter(Boolean);

/** Where anybody can have an address: such a domain says nothing of a client. */
const PUBLIC_MAIL = ['gmail.com', 'googlemail.com', 'outlook.com', 'hotmail.com', 'yahoo.com', 'icloud.com'];

const READERS = {
  ...CLIENT_FIELDS,
  name: clientName,
  watch_emails: listed,
  watch_domains: (value: unknown) =>
    listed(value)
      .map((domain) => domain.replace(/^@/, ''))
      .filter((domain) => !PUBLIC_MAIL.includes(domain)),
  billable_client_id: line,
  parent_client_id: line,
  users: (value: unknown) => listed(value).map(Number),
};
