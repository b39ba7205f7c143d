import { expect, test } from 'vitest';
import { ALL } from './choices.ts';
import { groupReportProjects } from './groupReportProjects.ts';

const client = (id: string, status: 'active' | 'new' | 'archived', payer: string | null = null, parent = payer) => ({
  id,
  name: id,
  color: null,
  status,
  billable_client_id: payer,
  parent_client_id: parent,
});

const CLIENTS = [
  client('Kids', 'new', 'Dental'),
  client('Dental', 'active'),
  client('Birch', 'new'),
  client('Old', 'archived'),
  client('Annex', 'active', 'gone', null),
  client('Idle', 'active', 'Dental', null),
];

const PROJECTS = [
  { name: 'Booking', client_id: 'Dental', status: 'open' },
  { name: 'Colouring', client_id: 'Kids', status: 'open' },
  { name: 'Closed', client_id: 'Dental', status: 'closed' },
  { name: 'Shop', client_id: 'Birch', status: 'open' },
  { name: 'Wing', client_id: 'Annex', status: 'open' },
  { name: 'Archive', client_id: 'Old', status: 'open' },
  { name: 'Our own', client_id: null, status: 'open' },
] as const;

test.each([
  ['no client', [], {}, []],
  [
    'a client and one whose invoices it pays, with the projects of that one and its parent',
    ['Dental'],
    {},
    ['Dental: Booking', 'Kids → Dental: Booking Colouring'],
  ],
  ['a new client, which has no group of its own while only active ones count', ['Birch'], {}, []],
  ['the same with all that there are', ['Birch', 'Old'], { isActiveClient: false }, ['Birch: Shop', 'Old: Archive']],
  [
    'closed projects',
    ['Dental'],
    { isActiveProject: false },
    ['Dental: Booking Closed', 'Kids → Dental: Booking Colouring Closed'],
  ],
  [
    'every client, one of them billed to a client that is not in the list',
    [ALL],
    {},
    ['Dental: Booking', 'Annex → Unknown: Wing', 'Idle: ', 'Kids → Dental: Booking Colouring'],
  ],
])('%s', (_, selectedClients, switches, expected) => {
  const filters = { selectedClients, isActiveClient: true, isActiveProject: true, ...switches };
  const groups = [...groupReportProjects(filters, CLIENTS, PROJECTS).values()];
  expect(
    groups.map(({ client_name, projects }) => `${client_name}: ${projects.map(({ name }) => name).join(' ')}`),
  ).toEqual(expected);
});
