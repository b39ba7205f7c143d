import { type Call, Refusal } from '../../call.ts';
import {
  amount,
  day,
  isEmpty,
  line,
  oneOf,
  orNone,
  readFields,
  text,
  Unreadable,
  webAddress,
} from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { workflowOf } from '../company/statuses.ts';
import type { ProjectRow } from './projectRecords.ts';

/** The new values of a project, from the fields that somebody sends. Refuses them together, each with its reason. */
export function readProjectFields(project: ProjectRow, call: Call): Partial<ProjectRow> {
  const { client_company_id, client_id, ...sent }: Record<string, unknown> = call.sent;
  if (call.me.user_role !== 'admin') {
    if (!isEmpty(sent.default_client_rate)) throw new Refusal(403, 'Only owners change what a project costs.');
    delete sent.default_client_rate; // pages send back the nothing that they were shown
  }
  // Most clients have no company of their own, so that pages name either.
  const client = isEmpty(client_id) ? (client_company_id ?? client_id) : client_id;
  return readFields(readersFor(project, call), { ...sent, client_id: client });
}

function readersFor({ owner_company_id }: ProjectRow, call: Call) {
  const { records } = call;
  return {
    name: (value) => {
      const name = line(value);
      if (!name) throw new Unreadable('A project needs a name.');
      return name;
    },
    acronym: line,
    url: orNone(webAddress),
    status: oneOf('open', 'closed'),
    description: text,
    client_id: orNone((value) => {
      const client = visibleClients(call).find((row) => row.id === value || row.client_company_id === Number(value));
      if (!client) throw new Unreadable('There is no such client.');
      return client.id;
    }),
    default_client_rate: amount,
    default_task_owner: orNone((value) => {
      const isIt = (row: { readonly id: number; readonly company_id: number }) =>
        row.id === Number(value) && row.company_id === owner_company_id;
      const member = records.companyUsers.find(isIt);
      if (!member) throw new Unreadable('There is no such person.');
      return member.id;
    }),
    due_at: day,
    estimate: line,
    // What the company has taken out of its workflow drops out here too.
    status_list: (value) => {
      const known = workflowOf(records, owner_company_id).map((row) => row.value);
      const chosen = Array.isArray(value) ? value.map(String) : String(value ?? '').split(',');
      return [...new Set(chosen.map((status) => status.trim()))].filter((status) => known.includes(status)).join(',');
    },
  } satisfies { [Field in keyof ProjectRow]?: (value: unknown) => ProjectRow[Field] };
}
