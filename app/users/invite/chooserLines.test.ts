/*
 * Checks which lines the chooser shows for a filter, and what a click on a client does to the
 * selection.
 */
import { expect, test } from 'vitest';
import { projects } from '#testing/samples/agency.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { chooserLines, openByClient, toggleAll } from './chooserLines.ts';

/**
 * The added project has a blank name, so openByClient leaves it out.
 */
const groups = openByClient([...projects, sampleProject({ id: 'blank', name: ' ' })]);
const textOf = (filter: string) =>
  chooserLines(groups, filter).map((line) => ('projects' in line ? `${line.title}:` : line.id));

// Only the first eight lines are compared, enough for the order without a filter.
test.each([
  ['', ['Alder House:', 'p4', 'Birch & Bloom:', 'p3', 'Fennimore Dental:', 'p5', 'Fennimore Kids:', 'p6']],
  [' KESTREL ', ['Kestrel Outdoor:', 'p1', 'p2']],
  ['win', ['Kestrel Outdoor:', 'p2']],
  ['catalogue', []], // closed
  ['nothing', []],
])('the filter "%s"', (filter, lines) => expect(textOf(filter).slice(0, 8)).toEqual(lines));

test('a click on a client takes or leaves what is shown of it', () => {
  const [client] = chooserLines(groups, 'win');
  if (!client || !('projects' in client)) throw new Error('no client');
  // p1 is hidden by the filter and stays chosen both times; only p2 comes and goes.
  expect(toggleAll(['p1'], client)).toEqual(['p1', 'p2']);
  expect(toggleAll(['p2', 'p1'], client)).toEqual(['p1']);
});
