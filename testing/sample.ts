import type { Client } from '#core/records/client.ts';
import type { CompanyUser, UserData } from '#core/records/person.ts';
import type { Project, ProjectResource } from '#core/records/project.ts';
import type { StatusRow, Tag } from '#core/records/task.ts';

// A small agency, for specimens that need people, clients and projects.

const LONG_AGO = '2024-03-01 09:00:00';

function member(id: number, name: string, color: string | null, others: Partial<CompanyUser> = {}): CompanyUser {
  const email = `${name.split(' ')[0]!.toLowerCase()}@example.test`;
  return {
    id,
    company_user_id: id,
    user_id: id,
    company_id: 1,
    name,
    email,
    color,
    image_url: null,
    avatar_url: null,
    user_role: 'user',
    status: 'active',
    timezone: null,
    aliases: null,
    address: null,
    phone: null,
    default_user_rate: null,
    default_multiplier: null,
    is_company_owner: false,
    is_primary_owner: false,
    is_owner: false,
    is_client_user: false,
    created_at: LONG_AGO,
    last_active_at: null,
    last_task_assigned_at: null,
    task_stats: { total: 0, urgent: 0, today: 0 },
    user: { id, name, image_url: null },
    ...others,
  };
}

export const people: readonly CompanyUser[] = [
  member(1, 'Mara Lindqvist', '#673AB7', { user_role: 'admin', is_company_owner: true, is_primary_owner: true }),
  member(2, 'Theo Okafor', '#009688', { last_active_at: '2026-01-05 08:00:00' }),
  member(3, 'Ines Duarte', '#E91E63'),
  member(4, 'Priya Nair', '#FF9800'),
  member(5, 'Jonas Reuter', null),
  member(6, 'Łukasz Škoda', '#2196F3', { status: 'inactive' }),
  member(7, 'Grace Fennimore', '#8BC34A', { user_role: 'guest_user' }),
];

export const me: UserData = {
  user_id: 1,
  role: 'admin',
  name: 'Mara Lindqvist',
  email: 'mara@example.test',
  companyUser: {
    id: 1,
    company_id: 1,
    name: 'Mara Lindqvist',
    email: 'mara@example.test',
    color: '#673AB7',
    user_role: 'admin',
  },
};

function client(id: string, name: string, color: string | null, others: Partial<Client> = {}): Client {
  return {
    id,
    client_company_id: Number(id) + 200,
    name,
    legal_name: null,
    representative_name: null,
    email: null,
    accounting_email: null,
    phone: null,
    url: null,
    address1: null,
    address2: null,
    city: null,
    state: null,
    zip: null,
    tax_id: null,
    color,
    source: null,
    status: 'active',
    pipeline_stage: 'established',
    default_client_rate: null,
    billable_client_id: null,
    parent_client_id: null,
    invoice_notes: null,
    email_on_invoice_paid: false,
    watch_emails: [],
    watch_domains: [],
    users: [],
    ...others,
  };
}

export const clients: readonly Client[] = [
  client('1', 'Kestrel Outdoor', '#1f7a5c'),
  client('2', 'Birch & Bloom', '#ffb648', { status: 'new' }),
  client('3', 'Alder House', '#b8336a'),
  client('4', 'Fennimore Dental', '#3b6fd4'),
  client('5', 'Fennimore Kids', null, { billable_client_id: '4', status: 'new' }),
  client('6', 'Old Harbour Press', '#78909c', { status: 'archived' }),
];

function project(
  id: string,
  name: string,
  acronym: string | null,
  of?: Client,
  others: Partial<Project> = {},
): Project {
  return {
    id,
    name,
    acronym,
    url: null,
    color: null,
    status: 'open',
    description: null,
    client_id: of?.id ?? null,
    client_company_id: of?.client_company_id ?? null,
    billable_client_id: null,
    client_name: of?.name ?? null,
    client_color: of?.color ?? null,
    client_status: of?.status ?? null,
    owner_company_id: 1,
    owner_company_name: 'Northlight Studio',
    default_client_rate: null,
    default_task_owner: null,
    due_at: null,
    estimate: null,
    status_list: '',
    users: [],
    files: [],
    resources: [],
    tags: [],
    billing_chain: [],
    active_contracts: [],
    new_task_count: 0,
    ...others,
  };
}

const [kestrel, birch, alder, fennimore, kids] = clients;

export const projects: readonly Project[] = [
  project('p1', 'Trail Finder', 'KES', kestrel),
  project('p2', 'Winter Campaign', 'WIN', kestrel),
  project('p3', 'Online Shop', 'BIR', birch),
  project('p4', 'Alder House', 'ALD', alder),
  project('p5', 'Booking Form and Patient Portal for All Branches', 'FEN', fennimore),
  project('p6', 'Colouring Book', null, kids),
  project('p7', 'Studio Website', 'NOR'),
  project('p8', 'Catalogue 2023', 'CAT', birch, { status: 'closed' }),
];

export const tags: readonly Tag[] = ['Bug', 'Booking', 'Copy', 'Launch'].map((title, at) => ({
  id: at + 1,
  title,
  project_id: 'p5',
}));

const STATUSES = [
  ['open', 'TODO', '#32cd32', 'planning', 'Pick it up'],
  ['need-estimate', 'Needs Estimate', '#ffa500', 'planning', 'Write an estimate'],
  ['need-info', 'Need Info', '#ffa07a', 'planning', 'Answer the question'],
  ['in-progress', 'In Progress', '#ffa500', 'doing', 'Turn it in for review'],
  ['hold', 'On Hold', '#ff6347', 'doing', null],
  ['turned-in', 'Turned-In', '#00bfff', 'review', 'Review the work'],
  ['reviewed', 'Reviewed', '#1e90ff', 'review', null],
  ['reopened', 'Reopened', '#ff6347', 'review', null],
  ['completed', 'Completed', '#32cd32', 'done', null],
  ['published', 'Published', '#1e90ff', 'done', null],
] as const;

export const statuses: readonly StatusRow[] = STATUSES.map(([value, title, color, bucket, next_action], order) => ({
  value,
  title,
  color,
  bucket,
  next_action,
  order,
  visible: true,
}));

function resource(id: number, name: string, type: string, others: Partial<ProjectResource> = {}): ProjectResource {
  return {
    id,
    name,
    type,
    filename: name,
    file_path: name,
    url: null,
    label: null,
    body: null,
    description: null,
    instructions: null,
    preview: null,
    resource_type: 'file',
    sort_order: id,
    is_featured: false,
    created_at: LONG_AGO,
    ...others,
  };
}

export const resources: readonly ProjectResource[] = [
  resource(1, 'logo.png', 'image/png', {
    filename: new URL('/apple-touch-icon.png', location.href).href,
    description: 'For the header',
  }),
  resource(2, 'brief.pdf', 'application/pdf'),
  resource(3, 'hours.xlsx', 'application/vnd.ms-excel'),
  resource(4, 'walkthrough.mp4', 'video/mp4'),
  resource(5, 'sources.zip', 'application/zip'),
  resource(6, 'README.md', 'text/markdown'),
  resource(7, 'Style guide', 'link', { filename: 'https://example.test/style', url: 'https://example.test/style' }),
  resource(8, 'Opening hours', 'note', { filename: null, body: '<p>Mon to Fri, <strong>8 to 17</strong></p>' }),
];
