import { expect, test } from 'vitest';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { inShownOrder, isFeatured, kindOf, resourcesOf } from './resources.ts';

test('a project has one list of files, links and notes, the oldest first until somebody sorts it', () => {
  const unsorted = { sort_order: null } as const;
  const project = sampleProject({
    files: [
      sampleResource({ id: 1, name: 'brief.pdf', created_at: '2024-03-03 09:00:00', ...unsorted }),
      sampleResource({ id: 2, name: 'map.png', created_at: '2024-03-01 09:00:00', ...unsorted }),
    ],
    resources: [
      sampleResource({ id: 1, type: '', url: 'https://a.test/', created_at: '2024-03-02 09:00:00', ...unsorted }),
    ],
  });
  expect(resourcesOf(project)).toMatchObject([
    { id: 2, resource_type: 'file' },
    { id: 1, resource_type: 'project_resource', type: 'link', name: 'https://a.test/', file_path: 'https://a.test/' },
    { id: 1, resource_type: 'file' },
  ]);
});

test('an entry without a place keeps its position among those that have one', () => {
  const entries = [{ id: 1, sort_order: 3 }, { id: 2, sort_order: 1 }, { id: 3 }];
  expect(inShownOrder(entries).map(({ id }) => id)).toEqual([2, 3, 1]);
});

test.each([
  [{ type: 'note', resource_type: 'project_resource' }, 'note'],
  [{ type: 'text/html', resource_type: 'project_resource' }, 'link'],
  [{ type: 'link', resource_type: 'file' }, 'link'],
  [{ type: 'application/pdf' }, 'file'],
] as const)('%j is a %s', (entry, kind) => expect(kindOf(entry)).toBe(kind));

test('an entry is featured until somebody says otherwise', () => {
  expect([{}, { is_featured: true }, { is_featured: false }].map(isFeatured)).toEqual([true, true, false]);
});
