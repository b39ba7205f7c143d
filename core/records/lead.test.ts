/*
 * Lists that are saved whole must be read complete or not at all: one unreadable row, or no list,
 * leaves nothing to edit.
 */
import { expect, test } from 'vitest';
import { cadence, callAid } from './lead.ts';
import type { Reader } from './record.ts';

const read = <Row>(reader: Reader<Row>, sent: object) => reader.read(sent, () => {}, '');

test.each([
  ['whole', [{ id: 1 }, { id: 2 }], 2],
  ['with a gap', [{ id: 1 }, null], undefined],
  ['missing', undefined, undefined],
])('of steps and a call aid that are %s, nothing is edited that a save would delete', (_, rows, count) => {
  expect(read(cadence, { id: 7, steps: rows })?.steps?.length).toBe(count);
  // The null row stays null and each entry gets empty blocks, so only the gap can fail.
  const items = rows?.map((row) => row && { ...row, blocks: [] });
  expect(read(callAid, { categories: [{ items }] })?.categories[0]?.items.length).toBe(count);
  expect(read(cadence, { id: 7, steps: rows })).toMatchObject({ id: 7 }); // leads can still be put on it
});
