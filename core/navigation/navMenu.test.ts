import { expect, test } from 'vitest';
import { NAV_MENU } from './navMenu.ts';

test.each([
  ['guest_user', ['/my-tasks', '/projects']],
  ['user', ['/my-tasks', '/job-board', '/projects', '/daily-report']],
] as const)('a %s sees %j', (role, links) => {
  expect(NAV_MENU.filter(({ roles }) => roles.includes(role)).map(({ link }) => link)).toEqual(links);
});
