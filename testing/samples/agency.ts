import type { Client } from '#core/records/client.ts';
import type { CompanyUser, UserData } from '#core/records/person.ts';
import type { Project, ProjectResource } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import type { StatusRow } from '#core/records/task.ts';
import { sampleClient } from './client.ts';
import { ME, sampleCompanyUser, sampleUserData } from './person.ts';
import { sampleProject, sampleResource } from './project.ts';
import { sampleStatus } from './task.ts';

// A small agency, for what is easier to judge among plausible people, clients and projects.

export const me: UserData = sampleUserData();

export const people: readonly CompanyUser[] = [
  sampleCompanyUser({
    id: ME,
    name: me.name,
    color: me.companyUser.color,
    user_role: 'admin',
    is_company_owner: true,
    is_primary_owner: true,
  }),
  sampleCompanyUser({ id: 1002, name: 'Theo Okafor', color: '#009688', last_active_at: '2026-01-05 08:00:00' }),
  sampleCompanyUser({ id: 1003, name: 'Ines Duarte', color: '#E91E63' }),
  sampleCompanyUser({ id: 1004, name: 'Priya Nair', color: '#FF9800' }),
  sampleCompanyUser({ id: 1005, name: 'Jonas Reuter' }),
  sampleCompanyUser({ id: 1006, name: 'Łukasz Škoda', color: '#2196F3', status: 'inactive' }),
  sampleCompanyUser({ id: 1007, name: 'Grace Fennimore', color: '#8BC34A', user_role: 'guest_user' }),
];

const [kestrel, birch, alder, fennimore, kids, harbour] = [
  sampleClient({ id: 'c1', client_company_id: 201, name: 'Kestrel Outdoor', color: '#1f7a5c' }),
  sampleClient({ id: 'c2', client_company_id: 202, name: 'Birch & Bloom', color: '#ffb648', status: 'new' }),
  sampleClient({ id: 'c3', client_company_id: 203, name: 'Alder House', color: '#b8336a' }),
  sampleClient({ id: 'c4', client_company_id: 204, name: 'Fennimore Dental', color: '#3b6fd4' }),
  sampleClient({ id: 'c5', client_company_id: 205, name: 'Fennimore Kids', billable_client_id: 'c4', status: 'new' }),
  sampleClient({ id: 'c6', client_company_id: 206, name: 'Old Harbour Press', color: '#78909c', status: 'archived' }),
] as const;

export const clients: readonly Client[] = [kestrel, birch, alder, fennimore, kids, harbour];

const projectOf = (client: Client, fields: Partial<Project>) =>
  sampleProject({
    client_id: client.id,
    client_company_id: client.client_company_id,
    client_name: client.name,
    client_color: client.color,
    client_status: client.status,
    ...fields,
  });

export const projects: readonly Project[] = [
  projectOf(kestrel, { id: 'p1', name: 'Trail Finder', acronym: 'KES' }),
  projectOf(kestrel, { id: 'p2', name: 'Winter Campaign', acronym: 'WIN' }),
  projectOf(birch, { id: 'p3', name: 'Online Shop', acronym: 'BIR' }),
  projectOf(alder, { id: 'p4', name: 'Alder House', acronym: 'ALD' }),
  projectOf(fennimore, { id: 'p5', name: 'Booking Form and Patient Portal for All Branches', acronym: 'FEN' }),
  projectOf(kids, { id: 'p6', name: 'Colouring Book' }),
  sampleProject({ id: 'p7', name: 'Studio Website', acronym: 'NOR' }),
  projectOf(birch, { id: 'p8', name: 'Catalogue 2023', acronym: 'CAT', status: 'closed' }),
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

export const statuses: readonly StatusRow[] = STATUSES.map(([value, title, color, bucket, next_action], order) =>
  sampleStatus({ value, title, color, bucket, next_action, order }),
);

const LINK = 'https://example.test/style';

export const resources: readonly ProjectResource[] = [
  sampleResource({
    id: 1,
    name: 'logo.png',
    type: 'image/png',
    filename: new URL('/apple-touch-icon.png', location.href).href,
    description: 'For the header',
  }),
  sampleResource({ id: 2, name: 'brief.pdf', type: 'application/pdf' }),
  sampleResource({ id: 3, name: 'hours.xlsx', type: 'application/vnd.ms-excel' }),
  sampleResource({ id: 4, name: 'walkthrough.mp4', type: 'video/mp4' }),
  sampleResource({ id: 5, name: 'sources.zip', type: 'application/zip' }),
  sampleResource({ id: 6, name: 'README.md', type: 'text/markdown' }),
  sampleResource({ id: 7, name: 'Style guide', type: 'link', filename: LINK, url: LINK }),
  sampleResource({
    id: 8,
    name: 'Opening hours',
    type: 'note',
    filename: null,
    body: '<p>Mon to Fri, <strong>8 to 17</strong></p>',
  }),
];
