import { groupBy } from '#core/lib/groupBy.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project, ProjectMember, ProjectResource, ProjectUser } from '#core/records/project.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { isYes } from '../../sentFields.ts';
import { unreadByChat } from '../chat/unread.ts';
import { statusFor } from '../company/clients.ts';
import { memberRecord } from '../company/members.ts';
import { isDone } from '../company/statuses.ts';
import { contractReader } from '../contracts/contracts.ts';
import { isActive } from '../contracts/contractScope.ts';
import type { ProjectResourceRow, ProjectRow, ProjectUserRow } from './projectRecords.ts';

export const projects: Routes = {
  'GET load-projects': {
    for: 'signed-in',
    answer(call) {
      const visible = visibleProjects(call);
      const asked = isYes(call.sent.include_inactive) ? visible : visible.filter(({ status }) => status === 'open');
      const count = (status: Project['status']) => visible.filter((row) => row.status === status).length;
      return {
        projects: asked.map(projectReader(call)),
        total_count: asked.length,
        section_counts: { open: count('open'), closed: count('closed') },
        last_page: 1,
      };
    },
  },

  'GET load-only-projects': {
    for: 'signed-in',
    answer: (call) => ({ projects: visibleProjects(call).map(projectReader(call)) }),
  },
};

/** The company's projects; to a guest those that they belong to, unless it is another client's. */
export function visibleProjects({ records, me }: Pick<Call, 'records' | 'me'>): ProjectRow[] {
  const own = records.projects.filter((row) => row.owner_company_id === me.company_id && !row.deleted_at);
  if (me.user_role !== 'guest_user') return own;
  const clients = records.clientUsers.filter((link) => link.company_user_id === me.id).map((link) => link.client_id);
  const joined = records.projectUsers.filter((link) => link.company_user_id === me.id).map((link) => link.project_id);
  return own.filter((row) => joined.includes(row.id) && (!row.client_id || clients.includes(row.client_id)));
}

/** A project that the person who asks may see. */
export function findProject(id: unknown, call: Pick<Call, 'records' | 'me'>): ProjectRow {
  return found(
    visibleProjects(call).find((project) => project.id === id),
    'Project',
  );
}

type Reader = Pick<Call, 'records' | 'me' | 'clock'>;

/** A project as answers carry it. Rates are for owners, contracts for the team. */
export const projectRecord = (row: ProjectRow, call: Reader): Project => projectReader(call)(row);

/** The same for many projects: what they have in common is looked up once. */
export function projectReader(call: Reader): (row: ProjectRow) => Project {
  const { records, me } = call;
  const clients = new Map(records.clients.map((client) => [client.id, client]));
  const ofProject = <Row extends { readonly project_id: string | null }>(rows: readonly Row[]) => {
    const byProject = groupBy(rows, ({ project_id }) => project_id);
    return (id: string) => byProject.get(id) ?? [];
  };
  const links = ofProject(records.projectUsers);
  const resourcesIn = ofProject(records.projectResources);
  const tags = ofProject(records.tags);
  const excluded = ofProject(records.excludedContracts);
  const newTasks = ofProject(
    records.tasks.filter((task) => !task.deleted_at && task.priority === 'new' && !isDone(task, records)),
  );
  const contracts = groupBy(
    records.contracts.filter((contract) => !contract.deleted_at),
    ({ project_id, client_id }) => project_id ?? client_id,
  );
  const readContract = contractReader(call);
  const unreadIn = unreadByChat(records, me);
  return ({ inbound_email: _mail, created_at: _created, deleted_at: _deleted, ...row }) => {
    const client = clients.get(row.client_id ?? '');
    const payer = clients.get(client?.billable_client_id ?? '');
    const contractsHere = [row.id, client?.id, payer?.id]
      .flatMap((owner) => (owner && contracts.get(owner)) || [])
      .filter((contract) => isActive(contract, { project_id: row.id }, records));
    const resources = resourcesIn(row.id)
      .toSorted((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0))
      .map(resourceRecord);
    return {
      ...row,
      client_company_id: client?.client_company_id ?? null,
      billable_client_id: payer?.id ?? null,
      client_name: client?.name ?? null,
      client_color: client?.color ?? null,
      client_status: client ? statusFor(client, me) : null,
      owner_company_name: records.companies.find(({ id }) => id === row.owner_company_id)!.name,
      default_client_rate: me.user_role === 'admin' ? row.default_client_rate : null,
      users: links(row.id).map((link) => membershipRecord(link, call)),
      files: resources.filter((resource) => resource.resource_type === 'file'),
      resources: resources.filter((resource) => resource.resource_type === 'project_resource'),
      tags: [...tags(row.id)],
      // The client has a room without it; this adds the company that pays in the client's place.
      billing_chain: payer?.client_company_id
        ? [{ room_type: payer.client_company_id, company_id: payer.client_company_id, name: payer.name }]
        : [],
      active_contracts: me.user_role === 'guest_user' ? [] : contractsHere.map(readContract),
      excluded_contracts: excluded(row.id).map(({ contract_id }) => contract_id),
      new_task_count: newTasks(row.id).length,
      num_unread_messages: unreadIn({ chat_type: 'project', chat_id: row.id }).num_unread_messages,
    };
  };
}

/** The people in a project, with their membership. */
export function projectMembers(project: ProjectRow, call: Pick<Call, 'records' | 'me' | 'clock'>): ProjectMember[] {
  const { projectUsers, companyUsers } = call.records;
  return projectUsers
    .filter((link) => link.project_id === project.id)
    .map((link) => ({
      ...memberRecord(
        companyUsers.find(({ id }) => id === link.company_user_id)!,
        call,
      ),
      pivot: membershipRecord(link, call),
    }));
}

/**
 * The people of the other companies that take part in a project: its client's, and the one that pays in its place. Who is
 * in the project already, such as a guest who runs the client's company now, isn't named again.
 */
export function linkedMembers(
  { id, client_company_id, billing_chain }: Pick<Project, 'id' | 'client_company_id' | 'billing_chain'>,
  call: Pick<Call, 'records' | 'me' | 'clock'>,
): CompanyUser[] {
  const { companyUsers, projectUsers } = call.records;
  const companies = [client_company_id, ...billing_chain.map((link) => link.company_id)];
  const joined = projectUsers.filter((link) => link.project_id === id).map((link) => link.company_user_id);
  const present = companyUsers.filter((member) => joined.includes(member.id)).map((member) => member.user_id);
  return companyUsers
    .filter((member) => member.status === 'active' && companies.includes(member.company_id))
    .filter((member) => !present.includes(member.user_id))
    .map((member) => memberRecord(member, call));
}

function membershipRecord({ project_id: _project, ...link }: ProjectUserRow, { me }: Pick<Call, 'me'>): ProjectUser {
  return me.user_role === 'admin' ? link : { ...link, default_user_rate: null };
}

/** A file, link or note as answers carry it. Viewers look for a link's address where files have their path. */
export function resourceRecord({ project_id: _project, ...resource }: ProjectResourceRow): ProjectResource {
  return { ...resource, filename: resource.filename ?? resource.url };
}
