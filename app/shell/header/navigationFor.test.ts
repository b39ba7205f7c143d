import { expect, test } from 'vitest';
import type { CompanyFeature } from '#core/records/company.ts';
import type { UserData } from '#core/records/person.ts';
import { navigationFor } from './navigationFor.ts';

const ALL: readonly CompanyFeature[] = ['job-board', 'commitments', 'vault', 'crm'];
const FINANCES =
  'Finances Invoices Invoiceable Contracts Expenses Profitability Worker_Payouts Payable Daily_Report Days Review_Timers';

/** "Home My_Tasks | Company: Clients Users > Clients", the last being where the group's button leads. */
function written(...args: Parameters<typeof navigationFor>): string {
  const { top, groups } = navigationFor(...args);
  const titles = (entries: typeof top) => entries.map(({ title }) => title.replace(/\s/g, '_')).join(' ');
  return [
    titles(top),
    ...groups.map(({ title, entries, main }) => `${title}: ${titles(entries)} > ${main.title}`),
  ].join(' | ');
}

test.each<[UserData['role'] | undefined, readonly CompanyFeature[], string]>([
  [
    'admin',
    ALL,
    `Home My_Tasks Job_Board Standup Needs_Review Projects | Finances: ${FINANCES} > Finances | Company: Offerings CRM Clients Users > Clients`,
  ],
  [
    'admin',
    [],
    `Home My_Tasks Standup Needs_Review Projects | Finances: ${FINANCES} > Finances | Company: Offerings Clients Users > Clients`,
  ],
  ['user', ALL, 'My_Tasks Job_Board Projects'],
  ['guest_user', ALL, 'My_Tasks Projects'],
  [undefined, ALL, ''],
])('a role of %s with %j on', (role, features, expected) => {
  expect(written(role, features)).toBe(expected);
});
