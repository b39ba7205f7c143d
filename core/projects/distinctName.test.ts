import { expect, test } from 'vitest';
import { distinctName } from './distinctName.ts';

test('a project says its client where another one has its name', () => {
  const projects = [
    { name: 'Website', client_name: 'Birch' },
    { name: 'Website', client_name: null },
    { name: 'website', client_name: 'Kestrel' },
    { name: 'Shop', client_name: 'Birch' },
  ];
  expect(projects.map((project) => distinctName(project, projects))).toEqual([
    'Birch — Website',
    'Website',
    'Kestrel — website',
    'Shop',
  ]);
});
