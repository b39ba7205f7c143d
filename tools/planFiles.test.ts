import { expect, test } from 'vitest';
import { planFiles } from './planFiles.ts';

const IMPORTS: Readonly<Record<string, readonly string[]>> = {
  search: ['list', 'menu', 'icon'],
  tasks: ['list', 'menu', 'editor'],
  chats: ['list', 'editor'],
  list: ['rows'],
  editor: ['rows'],
  icon: [],
  menu: ['lines'],
  lines: ['rows'],
};
const SIZES: Readonly<Record<string, number>> = { menu: 3, lines: 3 };
const graph = { importsOf: (id: string) => IMPORTS[id] ?? [], sizeOf: (id: string) => SIZES[id] ?? 50 };
const filesOf = (parts: readonly (readonly string[])[], small: number) =>
  planFiles(parts, graph, small)
    .map(({ modules }) => modules.toSorted().join(' '))
    .toSorted();

test('modules that the same parts need share a file; those of a small one go along with what more parts need', () => {
  const parts = [['search'], ['tasks'], ['chats']];
  expect(filesOf(parts, 0)).toEqual(['chats', 'editor', 'icon search', 'lines menu', 'list rows', 'tasks']);
  expect(filesOf(parts, 10)).toEqual(['chats', 'editor', 'icon search', 'lines list menu rows', 'tasks']);
  expect(filesOf([['search'], ['tasks', 'chats']], 0)).toEqual([
    'chats editor tasks',
    'icon search',
    'lines list menu rows',
  ]);
});
