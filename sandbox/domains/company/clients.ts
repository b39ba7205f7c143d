import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Client, ClientStatus, ClientUser } from '#core/records/client.ts';
import type { Call, Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { ClientRow, ClientUserRow } from './clientRecords.ts';

export const clients: Routes = {
  'GET load-clients': {
    for: 'signed-in',
    answer: (call) => ({ clients: visibleClients(call).map((row) => clientRecord(row, call)) }),
  },
};

/** The company's clients; to a guest the ones they belong to. */
export function visibleClients({ records, me }: Pick<Call, 'records' | 'me'>): ClientRow[] {
  const own = records.clients.filter((row) => row.company_id === me.company_id);
  if (me.user_role !== 'guest_user') return own;
  const links = records.clientUsers.filter((link) => link.company_user_id === me.id);
  return own.filter((row) => links.some((link) => link.client_id === row.id));
}

/** A client as answers carry it. */
export function clientRecord(row: ClientRow, { records, me }: Pick<Call, 'records' | 'me'>): Client {
  const links = records.clientUsers.filter((link) => link.client_id === row.id);
  const client = { ...row, users: links.map((link) => clientUser(link, records)) };
  if (me.user_role === 'admin') return client;
  return { ...client, ...UNTOLD, users: client.users.map(withoutRates), status: statusFor(row, me) };
}

/** What a client pays, how the company won it and what it thinks of it is for owners. */
const UNTOLD = {
  default_client_rate: null,
  invoice_notes: null,
  source: null,
  pipeline_stage: 'new',
  watch_emails: [],
  watch_domains: [],
} as const;

/** A guest learns only whether work for their client goes on, not that the company fears to lose it. */
export function statusFor({ status }: ClientRow, { user_role }: Pick<CompanyUserRow, 'user_role'>): ClientStatus {
  return user_role === 'guest_user' && ACTIVE_CLIENT_STATUSES.has(status) ? 'active' : status;
}

function clientUser(link: ClientUserRow, records: Records): ClientUser {
  const member = records.companyUsers.find((row) => row.id === link.company_user_id)!;
  const user = records.users.find((row) => row.id === member.user_id)!;
  return {
    id: member.id,
    fullname: user.name,
    name: member.name,
    color: member.color,
    image_url: user.image_url,
    status: member.status,
    company_id: member.company_id,
    default_user_rate: member.default_user_rate,
    pivot: { id: link.id, default_user_rate: link.default_user_rate },
  };
}

const withoutRates = (user: ClientUser): ClientUser => ({
  ...user,
  default_user_rate: null,
  pivot: { ...user.pivot, default_user_rate: null },
});
