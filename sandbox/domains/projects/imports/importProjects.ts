import { randomUUID } from 'node:crypto';
import { membersPresent } from '../../../admit.ts';
import { type Call, invalid, type Routes } from '../../../call.ts';
import { serverTime } from '../../../clock.ts';
import { nextId } from '../../../rows.ts';
import { blankClient } from '../../company/blankClient.ts';
import type { ClientRow } from '../../company/clientRecords.ts';
import { clientRecord, visibleClients } from '../../company/clients.ts';
import { blankContract } from '../../contracts/blankContract.ts';
import type { ContractRow } from '../../contracts/contractRecords.ts';
import { notifyOwners } from '../../contracts/contractRoutes.ts';
import { companyToday } from '../../contracts/contracts.ts';
import { blankProject } from '../blankProject.ts';
import type { ProjectRow } from '../projectRecords.ts';
import { projectReader } from '../projects.ts';
import { type ImportedRow, readImportedRows } from './importedRow.ts';

export const importProjects: Routes = {
  // Each row makes a project. A client is made once, however many rows or imports name it.
  'POST projects/import': {
    for: 'staff',
    answer(call) {
      const rows = readImportedRows(call);
      const { records, me, clock } = call;
      const now = serverTime(clock.now());
      const { clientOf, created } = findClients(rows, call);
      const projects = rows.map((row): ProjectRow => ({
        ...blankProject(randomUUID(), me.company_id, now),
        name: row.project_name!,
        acronym: row.project_acronym,
        url: row.project_url,
        client_id: clientOf(row).id,
      }));
      const clientContracts = newClientContracts(rows, clientOf, call);
      const projectContracts = rows.flatMap((row, at) =>
        row.project_rate === null ? [] : { project_id: projects[at]!.id, client_id: null, rate: row.project_rate },
      );
      records.clients = [...records.clients, ...created];
      records.projects = [...records.projects, ...projects];
      const firstLink = nextId(records.projectUsers);
      const own = projects.map(({ id }, at) => ({
        id: firstLink + at,
        project_id: id,
        company_user_id: me.id, // or they would be out of sight for who made them
        default_user_rate: null,
      }));
      records.projectUsers = [...records.projectUsers, ...own];
      const contracts = hourly([...clientContracts, ...projectContracts], call);
      records.contracts = [...records.contracts, ...contracts];
      tellTeam(created, projects, call);
      const isNew = new Set(created.map(({ id }) => id));
      const forOthers = contracts.filter(({ client_id }) => client_id !== null && !isNew.has(client_id));
      for (const contract of forOthers) notifyOwners(contract, 'created', call);
      return {
        totals: {
          projects: projects.length,
          clients_created: created.length,
          client_contracts: clientContracts.length,
          project_contracts: projectContracts.length,
        },
        // By what the tasks of the same file call them.
        project_id_map: Object.fromEntries(
          rows.flatMap(({ source_name, project_name }, at) =>
            source_name ? [source_name, project_name].map((name) => [name, projects[at]!.id]) : [],
          ),
        ),
      };
    },
  },
};

type ClientOf = (row: ImportedRow) => ClientRow;

/** The client of each row: the one that it names by id, else by name, else a new one. */
function findClients(rows: readonly ImportedRow[], call: Call): { clientOf: ClientOf; created: readonly ClientRow[] } {
  const known = visibleClients(call);
  const byId = new Map(known.map((client) => [client.id, client]));
  const byName = new Map(known.toReversed().map((client) => [client.name.trim(), client]));
  const created: ClientRow[] = [];
  for (const [at, row] of rows.entries()) {
    if (row.client_id && !byId.has(row.client_id)) {
      throw invalid({ rows: [`Row ${at + 1}: there is no such client any more. Nothing was imported.`] });
    }
    if (row.client_id || byName.has(row.client_name!)) continue;
    const client: ClientRow = {
      ...blankClient(randomUUID(), call.me.company_id, row.client_name!),
      status: 'active',
      color: row.client_color,
      url: row.client_url,
      email: row.client_email,
      phone: row.client_phone,
      representative_name: row.client_representative,
      address1: row.client_address1,
      address2: row.client_address2,
      city: row.client_city,
      state: row.client_state,
      zip: row.client_zip,
      tax_id: row.client_tax_id,
      default_client_rate: row.client_rate,
    };
    byName.set(client.name, client);
    created.push(client);
  }
  return { clientOf: (row) => (row.client_id ? byId.get(row.client_id) : byName.get(row.client_name!))!, created };
}

type Terms = Pick<ContractRow, 'project_id' | 'client_id'> & { readonly rate: number };

/** A client gets each rate once, unless it pays that already. */
function newClientContracts(rows: readonly ImportedRow[], clientOf: ClientOf, { records }: Call): readonly Terms[] {
  const termsOf = (client_id: string | null, rate: number | null | undefined) => `${client_id} ${rate}`;
  const running = records.contracts.filter(
    ({ type, status, rates }) => (rates.at(-1)!.type ?? type) === 'hourly' && (!status || status === 'active'),
  );
  const known = new Set(running.map((row) => termsOf(row.client_id, row.rates.at(-1)?.rate)));
  return rows.flatMap((row) => {
    const { id } = clientOf(row);
    const terms = termsOf(id, row.client_rate);
    if (row.client_rate === null || known.has(terms)) return [];
    known.add(terms);
    return { project_id: null, client_id: id, rate: row.client_rate };
  });
}

function hourly(terms: readonly Terms[], call: Call): ContractRow[] {
  const { records, clock } = call;
  const created_at = serverTime(clock.now());
  const start_date = companyToday(call);
  const id = nextId(records.contracts);
  const rateId = nextId(records.contracts.flatMap(({ rates }) => rates));
  const withDefault = new Set(
    records.contracts.filter(({ is_default }) => is_default).map((row) => row.project_id ?? row.client_id),
  );
  return terms.map(({ rate, ...owner }, at) => {
    const place = owner.project_id ?? owner.client_id;
    const is_default = !withDefault.has(place);
    withDefault.add(place);
    const row = { ...blankContract, ...owner, id: id + at, name: 'Hourly rate', is_default, created_at };
    const default_steps = is_default ? [{ contract_id: row.id, since: start_date }] : undefined;
    return { ...row, default_steps, rates: [{ id: rateId + at, rate, amount: null, start_date }] };
  });
}

/** Nobody but the team sees them yet, and all of one role see the same. */
function tellTeam(clients: readonly ClientRow[], projects: readonly ProjectRow[], call: Call): void {
  const { records, notify } = call;
  const team = membersPresent(records).filter(
    (member) => member.company_id === call.me.company_id && member.user_role !== 'guest_user',
  );
  for (const role of new Set(team.map(({ user_role }) => user_role))) {
    const readers = team.filter(({ user_role }) => user_role === role);
    const me = readers[0]!;
    const readProject = projectReader({ ...call, me });
    const events = [
      ...clients.map((client) => ['NEW_CLIENT', clientRecord(client, { records, me })] as const),
      ...projects.map((project) => ['NEW_PROJECT', readProject(project)] as const),
    ];
    for (const [item_type, record] of events) {
      const value = JSON.stringify(record);
      for (const { user_id } of readers) notify(user_id, { item_type, value, users_list: [user_id] });
    }
  }
}
