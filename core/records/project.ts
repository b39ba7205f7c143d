import type { ClientStatus } from './client.ts';
import type { Contract } from './contract.ts';
import { contract } from './contract.ts';
import type { CompanyUser } from './person.ts';
import { companyUser } from './person.ts';
import { amount, list, maybe, needed, neededFlag, neededNumber, record, wholeList } from './record.ts';
import { type Tag, tag } from './tag.ts';

export interface Project {
  readonly id: string;
  readonly name: string;
  readonly acronym: string | null;
  readonly url: string | null;
  readonly color: string | null;
  readonly status: 'open' | 'closed';
  /** HTML. */
  readonly description: string | null;
  readonly client_id: string | null;
  readonly client_company_id: number | null;
  /** The client that pays this project's invoices, when it is another one. */
  readonly billable_client_id: string | null;
  readonly client_name: string | null;
  readonly client_color: string | null;
  readonly client_status: ClientStatus | null;
  readonly owner_company_id: number;
  readonly owner_company_name: string;
  readonly default_client_rate: number | null;
  readonly default_task_owner: number | null;
  readonly due_at: string | null;
  /** As typed: hours, a sum or words. */
  readonly estimate: string | null;
  /** Comma-joined status values; empty for all of the company's. */
  readonly status_list: string;
  readonly users: readonly ProjectUser[];
  readonly files: readonly ProjectResource[];
  readonly resources: readonly ProjectResource[];
  readonly tags: readonly Tag[];
  readonly billing_chain: readonly { readonly room_type: number; readonly company_id: number; readonly name: string }[];
  /** The contracts that apply to the project: its own and its clients'. */
  readonly active_contracts: readonly Contract[];
  /** Ids of client contracts that do not apply here. */
  readonly excluded_contracts?: readonly number[];
  readonly new_task_count: number;
  readonly num_unread_messages?: number;
}

/** A membership. */
export interface ProjectUser {
  readonly id: number;
  readonly company_user_id: number;
  /** In place of the person's own rate. */
  readonly default_user_rate: number | null;
}

/** Somebody in a project, with the membership. */
export type ProjectMember = CompanyUser & { readonly pivot: ProjectUser };

/** A file, a link or a note. */
export interface ProjectResource {
  readonly id: number;
  readonly name: string;
  readonly filename: string | null;
  readonly file_path: string | null;
  readonly thumbnail?: string | null;
  readonly url: string | null;
  readonly label: string | null;
  /** "note", "link" or a MIME type. */
  readonly type: string;
  readonly body: string | null;
  readonly description: string | null;
  readonly instructions: string | null;
  /** A link's icon. */
  readonly preview: string | null;
  readonly resource_type: 'project_resource' | 'file';
  /** Its place among the others; without one it stands where it came. */
  readonly sort_order?: number | null;
  /** Shown in the project's header, as long as nobody says otherwise. */
  readonly is_featured?: boolean;
  readonly created_at: string;
}

export const projectUser = record<ProjectUser>({
  id: neededNumber,
  company_user_id: 0,
  default_user_rate: maybe(amount),
});

export const projectMember = record<ProjectMember>({ ...companyUser.fields, pivot: projectUser });

export const projectResource = record<ProjectResource>({
  id: neededNumber,
  name: '',
  type: '',
  resource_type: 'file',
  sort_order: maybe(amount),
  is_featured: maybe(neededFlag),
  created_at: '',
});

/** A link or a note. */
export const linkOrNote = record<ProjectResource>({ ...projectResource.fields, resource_type: 'project_resource' });

/** Named by its room. */
const payingCompany = record<Project['billing_chain'][number]>(
  { room_type: neededNumber, company_id: 0, name: '' },
  ({ company_id }) => ({ room_type: company_id }),
);

export const project = record<Project>({
  id: needed,
  name: '',
  status: 'open',
  client_company_id: maybe(neededNumber),
  owner_company_id: 0,
  owner_company_name: '',
  default_client_rate: maybe(amount),
  default_task_owner: maybe(neededNumber),
  status_list: '',
  users: list(projectUser),
  files: wholeList(projectResource),
  resources: list(linkOrNote),
  tags: list(tag),
  billing_chain: list(payingCompany),
  active_contracts: list(contract),
  new_task_count: 0,
});
