/*
 * Checks when calls share a run, by numbering the runs and holding the first one open.
 */
import { expect, test } from 'vitest';
import { oncePerMoment } from './oncePerMoment.ts';

test('calls of one moment share a run; later ones get their own, also while that is under way', async () => {
  let runs = 0;
  let finish = () => {};
  const load = oncePerMoment<object, number>(async () => {
    const run = ++runs;
    if (run === 1) await new Promise<void>((resolve) => (finish = resolve));
    return run;
  });
  const store = {};
  const [first, second, other] = [load(store), load(store), load({})];
  // Lets the timer set by the first calls fire, which ends their moment although run 1 still
  // waits; the next call therefore starts run 3.
  await new Promise((resolve) => setTimeout(resolve));
  const later = load(store);
  finish();
  expect(await Promise.all([first, second, other, later])).toEqual([1, 1, 2, 3]);
});
