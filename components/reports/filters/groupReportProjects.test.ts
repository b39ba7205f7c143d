/*
 * Runs the grouping over one small set of clients and projects, and writes each group as "name:
 * projects" to compare. The cases vary the chosen ids and the two switches for active ones. Since
 * the groups are compared as a list, their order counts as well as their content.
 */
import { expect, test } from 'vitest';
import type { ClientStatus } from '#core/records/client.ts';
import { ALL } from './choices.ts';
import { groupReportProjects } from './groupReportProjects.ts';

/**
 * The parent is the payer unless given; an explicit null stays null, as a default only replaces
 * undefined.
 */
const client = (id: string, status: ClientStatus, payer: string | null = null, parent = payer) => ({
  id,
  name: id,
  color: null,
  status,
  billable_client_id: payer,
  parent_client_id: parent,
});

/**
 * Kids stands before the Dental that pays for it, Annex has a payer that is not listed, and Idle
 * has a payer but no projects.
 */
const CLIENTS = [
  client('Kids', 'new', 'Dental'),
  client('Dental', 'active'),
  client('Birch', 'new'),
  client('Old', 'archived'),
  client('Annex', 'active', 'gone', null),
  client('Idle', 'active', 'Dental', null),
  client('Hotel', 'churn-risk'),
];

/**
 * "Our own" has no client and must turn up in no group, not even for Annex or Idle, whose parent
 * is null too.
 */
const PROJECTS = [
  { name: 'Booking', client_id: 'Dental', status: 'open' },
  { name: 'Colouring', client_id: 'Kids', status: 'open' },
  { name: 'Closed', client_id: 'Dental', status: 'closed' },
  { name: 'Shop', client_id: 'Birch', status: 'open' },
  { name: 'Wing', client_id: 'Annex', status: 'open' },
  { name: 'Rooms', client_id: 'Hotel', status: 'open' },
  { name: 'Archive', client_id: 'Old', status: 'open' },
  { name: 'Our own', client_id: null, status: 'open' },
] as const;

// With Dental alone, Kids is added behind it; with every client, Kids already has a group and
// keeps its first place. Idle shows up only in the latter case, as a chosen client.
test.each([
  ['no client', [], {}, []],
  [
    'a client and one whose invoices it pays, with the projects of that one and its parent',
    ['Dental'],
    {},
    ['Dental: Booking', 'Kids → Dental: Booking Colouring'],
  ],
  [
    'a new client, one that may leave and one that has left',
    ['Birch', 'Hotel', 'Old'],
    {},
    ['Birch: Shop', 'Hotel: Rooms'],
  ],
  ['the one that has left, with all that there are', ['Old'], { isActiveClient: false }, ['Old: Archive']],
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
    [
      'Kids → Dental: Booking Colouring',
      'Dental: Booking',
      'Birch: Shop',
      'Annex → Unknown: Wing',
      'Idle: ',
      'Hotel: Rooms',
    ],
  ],
])('%s', (_, selectedClients, switches, expected) => {
  const filters = { selectedClients, isActiveClient: true, isActiveProject: true, ...switches };
  const groups = [...groupReportProjects(filters, CLIENTS, PROJECTS).values()];
  expect(
    groups.map(({ client_name, projects }) => `${client_name}: ${projects.map(({ name }) => name).join(' ')}`),
  ).toEqual(expected);
});
