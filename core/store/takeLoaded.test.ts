/*
 * Checks which rows outlast an answer that arrives after local changes, and in what order they
 * then stand.
 */
import { expect, test } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import { takeLoaded } from './takeLoaded.ts';

test('what has changed, come or gone since the request was sent is newer than the answer', () => {
  const [same, changed, gone, left] = ['same', 'changed', 'gone', 'left'].map((id) => sampleTask({ id }));
  const before = [same!, changed!, gone!, left!];
  const newer = { ...changed!, title: 'Newer' };
  const come = sampleTask({ id: 'come' });
  // `same` comes back as an equal copy, so `toBe` below can tell the known record from it; `left`
  // is untouched since `before` and absent here, so it drops out.
  const loaded = [sampleTask({ id: 'first' }), changed!, gone!, { ...same! }];

  const taken = takeLoaded(loaded, [come, same!, newer, left!], before);
  expect(taken.map(({ id }) => id)).toEqual(['come', 'first', 'changed', 'same']);
  expect(taken[2]).toBe(newer);
  expect(taken[3]).toBe(same);
});
