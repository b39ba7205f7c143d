import { expect, test } from 'vitest';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { toTaskQuery, type SearchFilters } from './toTaskQuery.ts';

const kestrel = sampleProject({ id: 'b1', name: 'Trails', acronym: 'KES', client_name: 'Kestrel' });
const garden = sampleProject({ id: 'b2', name: 'Garden', acronym: null, client_name: null });
const client = sampleClient({ id: 'c1', client_company_id: 201 });

test.each<[Partial<SearchFilters>, object]>([
  [{}, { userId: -1, acronym: '', title: '', priority: '', clientCompanyId: '', sort: 'activity' }],
  [
    { text: ' web ', priority: 'high' },
    { title: 'web', priority: 'high' },
  ],
  [
    { person: 1002, client, sort: 'priority' },
    { userId: 1002, clientCompanyId: 201, sort: 'priority' },
  ],
  [{ text: 'fix :kes the map' }, { title: 'fix the map', acronym: 'KES' }],
  [
    { text: 'fix :kes the map', project: garden },
    { title: 'fix the map', acronym: '' },
  ],
  // What was picked and became no filter is text like any other.
  [{ text: 'fix @[Bug](7) of @[Theo Okafor](1004)' }, { title: 'fix Bug of Theo Okafor' }],
])('%j asks for %j', (filters, query) => {
  expect(toTaskQuery({ text: '', sort: 'activity', ...filters }, [kestrel, garden])).toMatchObject(query);
});
