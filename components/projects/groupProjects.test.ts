import { expect, test } from 'vitest';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import { groupProjects, type MenuProject, searchProjects } from './groupProjects.ts';

const project = (name: string, client?: string, others: Partial<MenuProject> = {}): MenuProject => ({
  id: name,
  name,
  acronym: null,
  client_id: client ? `id of ${client}` : null,
  client_name: client ?? null,
  client_color: null,
  ...others,
});

const PROJECTS = [
  project('Website', 'Zeta'),
  project('élan', 'beta', { client_color: 'teal' }),
  project('Shop', 'beta', { acronym: 'XYZ' }),
  project('Fair', 'beta', { client_name: 'Renamed' }),
  project('Studio'),
  project('', 'Nameless'),
  project('App', 'Acme'),
  project('Old', undefined, { client_name: 'Acme' }), // known by name alone: nobody can say that it is the same client
];

test.each([
  ['', ['Acme: App', 'Acme: Old', 'beta: élan, Fair, Shop', 'No Client: Studio', 'Zeta: Website']],
  ['BETA ', ['beta: élan, Shop']],
  ['xy', ['beta: Shop']],
  ['no client', []],
])('a search for "%s" finds %j', (query, expected) => {
  const found = searchProjects(groupProjects(PROJECTS), query);
  expect(found.map(({ title, options }) => `${title}: ${options.map(({ name }) => name).join(', ')}`)).toEqual(
    expected,
  );
});

test('a group has the colour of its first project', () => {
  const colors = searchProjects(groupProjects(PROJECTS), 'a').map(({ title, color }) => [title, color]);
  expect(colors).toContainEqual(['beta', 'teal']);
  expect(colors).toContainEqual(['Acme', DEFAULT_CLIENT_COLOR]);
});

test.each([
  ['27', ['Website', 'Project 27', 'Project 273']],
  ['shop', ['Shop', 'A shop in Rome', 'Shopping']],
  ['sho', ['Shopping', 'A shop in Rome', 'Shop']],
])('who types "%s" finds first what is called just that', (query, expected) => {
  const projects = [
    project('Project 273', 'Acme'),
    project('Shopping', 'Acme'),
    project('A shop in Rome', 'Zeta'),
    project('Shop', 'Zeta'),
    project('Project 27', 'Zeta'),
    project('Website', 'Zeta', { acronym: '27' }),
  ];
  const found = searchProjects(groupProjects(projects), query);
  expect(found.flatMap(({ options }) => options.map(({ name }) => name))).toEqual(expected);
});
