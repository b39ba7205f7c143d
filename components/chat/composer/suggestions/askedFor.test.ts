/*
 * Checks how the text before the caret is read, as a call for people, projects or tasks or as
 * plain writing, and which projects a query then offers.
 */
import { expect, test } from 'vitest';
import { sampleProject } from '#testing/samples/project.ts';
import { askedFor, projectsFor } from './askedFor.ts';

const project = (id: string, acronym: string, name: string, status: 'open' | 'closed' = 'open') =>
  sampleProject({ id, acronym, name, status, client_name: null });
/**
 * The closed project is still found by its exact code, "OLD:", but isn't offered in any search.
 */
const projects = [
  project('1', 'KES', 'Kestrel shop'),
  project('2', 'KESW', 'Kestrel website'),
  project('3', 'BIR', 'Birch'),
  project('4', 'OLD', 'Kestrel of old', 'closed'),
  project('5', 'Web', 'Pages'),
];

// "Kes" isn't in capitals, so it is no code but a name to search by. "Bi" with text behind it is
// too short for that, and "KES: the harbour" fails because a title is followed only through its
// first word.
test.each([
  ['Ask @', 'people', '', 4],
  ['Ask (@Zoë', 'people', 'Zoë', 5],
  ['Write to tom@kes', undefined],
  ['@Theo Okafor ', undefined],
  [':', 'projects', '', 0],
  ['see :bi', 'projects', 'bi', 4],
  ['Note:', undefined],
  ['at 10:30', undefined],
  ['https:', undefined],
  ['KESTREL:', 'projects', 'kestrel', 0],
  ['see KES: har', 'tasks', 'har', 4, '1'],
  ['Kes: har', 'projects', 'kes', 0],
  ['WEB: open', 'projects', 'web', 0], // its code is written otherwise
  ['Web: open', 'projects', 'web', 0],
  ['Birch: ', 'projects', 'birch', 0],
  ['Bi: harbour', undefined],
  ['OLD:', 'tasks', '', 0, '4'],
  ['KES: the harbour', undefined],
] as const)('%j asks for %s', (before, kind, query?: string, start?: number, id?: string) => {
  const asked = askedFor(before, projects);
  expect(asked?.kind).toBe(kind);
  if (asked) expect(asked).toMatchObject({ query, start, typed: before.slice(start), ...(id && { project: { id } }) });
});

test('offers open projects, the best match first', () => {
  expect(projectsFor('', projects).map(({ id }) => id)).toEqual(['1', '2', '3', '5']);
  expect(projectsFor('kesw', projects).map(({ id }) => id)).toEqual(['2']);
  expect(projectsFor('k', projects).map(({ id }) => id)).toEqual(['1', '2']);
});
