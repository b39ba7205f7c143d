import { expect, test } from 'vitest';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { listProjects } from './listProjects.ts';

const mine = [{ id: 1, company_user_id: ME, default_user_rate: null }];
const PROJECTS = [
  sampleProject({ id: 'partner', owner_company_id: 7, users: mine }),
  sampleProject({ id: 'shop', client_name: 'Birch', name: 'Shop' }),
  sampleProject({ id: 'map', client_name: 'Birch', name: 'Map', users: mine }),
  sampleProject({ id: 'own', name: 'Website', users: mine }),
  sampleProject({ id: 'ärzte', client_name: 'Ärzte', name: 'Booking', users: mine }),
];

test.each([
  ['admin', 'own,ärzte,map,shop,partner'],
  ['user', 'own,ärzte,map,partner'],
] as const)('to somebody with the role %s the strip shows %s', (role, expected) => {
  expect(
    listProjects(PROJECTS, sampleUserData({ role }))
      .map(({ id }) => id)
      .join(),
  ).toBe(expected);
});
