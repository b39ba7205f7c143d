/*
 * Checks which entries a trigger offers for a query and in what order, then which of them Enter
 * would pick. Both tables send the same sources through `listTitleEntries` and
 * `filterTitleEntries`; the second also asks `isMeant`, which is stricter than the filter.
 */
import { expect, test } from 'vitest';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { filterTitleEntries, isMeant, listTitleEntries, type Trigger } from './titleEntries.ts';

/**
 * Ids count from 1, so Mara Nathansen is 4, the `me` of both tests.
 */
const named = (names: readonly string[]) => names.map((name, at) => ({ id: at + 1, name }));
const SOURCES = {
  people: named(['Jonathan Reuter', 'Ines Duarte', 'Nathan Cole', 'Mara Nathansen']),
  tags: [{ id: 1, title: 'Booking' }],
  projects: [
    sampleProject({ id: 'p0', name: 'Bikes', acronym: 'BIK' }),
    sampleProject({ id: 'p1', name: 'Trail Finder', acronym: 'KES' }),
    sampleProject({ id: 'p2', name: 'Colouring Book' }),
  ],
  clients: [sampleClient({ id: 'c1', name: 'Birch & Bloom' }), sampleClient({ id: 'c2', name: '' })],
};

test.each<[Trigger, string, ...string[]]>([
  ['@', 'NATHAN', 'Mara Nathansen', 'Nathan Cole', 'Jonathan Reuter'],
  ['!', 'cri', 'Critical'],
  ['[', 'book', 'Booking'],
  [':', '', 'BIK-Bikes', 'KES-Trail Finder', 'CB-Colouring Book'],
  [':', 'kes', 'KES-Trail Finder', 'BIK-Bikes'],
  [';', 'bloom', 'Birch & Bloom'],
])('%s%s offers', (trigger, query, ...expected) => {
  // For "NATHAN" Mara leads as oneself, Nathan Cole begins with it, and Jonathan merely contains
  // it. For "kes" the whole code KES comes before "Bikes".
  expect(filterTitleEntries(listTitleEntries(trigger, SOURCES), query, 4).map(({ display }) => display)).toEqual(
    expected,
  );
});

test.each<[Trigger, string, string?]>([
  ['@', ''],
  ['@', 'than'], // within names, as "@all" is in "Wallace"
  ['@', 'na', 'Mara Nathansen'],
  ['@', 'duarte', 'Ines Duarte'],
  ['!', 'w'],
  ['!', 're', 'Regular'],
  ['[', 'king'],
  ['[', 'bo', 'Booking'],
  [':', 'b'],
  [':', 'inder'],
  [':', 'trail', 'KES-Trail Finder'],
  [';', 'bloom', 'Birch & Bloom'],
])('%s%s and Enter picks %s', (trigger, query, expected) => {
  const [first] = filterTitleEntries(listTitleEntries(trigger, SOURCES), query, 4);
  // Undefined covers both an empty list and a first entry that Enter passes over, as with the
  // single letter in ":b".
  expect(first && isMeant(first, query) ? first.display : undefined).toBe(expected);
});
