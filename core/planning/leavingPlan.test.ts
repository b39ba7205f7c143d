/*
 * Checks what becomes of a task's entry in the day plan when the task gets another day or none.
 * `kept` plays the server's plan: the mocked getPlanner reads it at each call and savePlan
 * replaces it. The tests run leavingPlan around a step that stands for the task's own request,
 * then wait until `kept` has the expected places.
 */
import { expect, test, vi } from 'vitest';
import { dayIn } from '../lib/time.ts';
import { withFewAtOnce } from '../lib/withFewAtOnce.ts';
import type { DayPlan } from '../records/planning.ts';
import { getPlanner, savePlan } from '../services/planner.ts';
import { createAppStore } from '../store/createAppStore.ts';
import { placeOf, putOnDay } from './dayPlan.ts';
import { leavingPlan } from './leavingPlan.ts';
import { changePlan, loadPlanner } from './planner.ts';

vi.mock('../services/planner.ts');

const [YESTERDAY, TODAY, TOMORROW] = [-1, 0, 1].map(dayIn) as [string, string, string];

// After the name come: whether the planner is loaded, the day in the plan, the task's new day,
// where the step itself moves the entry, and the day expected at the end. Undefined there means on
// no day.
test.each<readonly [string, boolean, string, string | null, string | undefined, string | undefined]>([
  ['comes off the plan with another day', true, TOMORROW, TODAY, undefined, undefined],
  ['comes off the plan without a day', true, TODAY, null, undefined, undefined],
  ['comes off a plan that was not loaded', false, TOMORROW, TODAY, undefined, undefined],
  ['stays where the plan has it on that day', true, TODAY, TODAY, undefined, TODAY],
  ['stays on a day that has passed', true, YESTERDAY, TODAY, undefined, YESTERDAY],
  ['stays where it was moved meanwhile', true, TODAY, null, TOMORROW, TOMORROW],
])('a task %s', async (_, isLoaded, planned, day, moved, expected) => {
  let kept: DayPlan = { [planned]: [{ id: 'a' }] };
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks: {}, leads: [] }));
  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  const store = createAppStore();
  if (isLoaded) await loadPlanner(store);
  await leavingPlan(store, 'a', day, async () => {
    // Moves the entry while the request is under way. This newer choice must win: planned today
    // and then moved to tomorrow, it stays on tomorrow although the task loses its day.
    if (moved) await changePlan(store, putOnDay('a', moved));
    return { success: true };
  });
  await vi.waitFor(() => expect(placeOf('a', kept)?.day).toBe(expected));
});

test('many tasks save the plan once, and go back to their places in any order, but for one that was planned anew', async () => {
  const former: DayPlan = { [TOMORROW]: ['a', 'b', 'x', 'c', 'd'].map((id) => ({ id })) };
  let kept = former;
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks: {}, leads: [] }));
  // The reset clears the calls counted in the cases above, which the check for a single save
  // relies on.
  vi.mocked(savePlan)
    .mockReset()
    .mockImplementation(async (plan) => {
      kept = plan;
      return { success: true };
    });
  const store = createAppStore();
  await loadPlanner(store);
  const ids = () => kept[TOMORROW]!.map(({ id }) => id).join('');
  const plan = (tasks: string, day: string, before?: DayPlan) =>
    withFewAtOnce([...tasks], (id) => leavingPlan(store, id, day, async () => ({ success: true }), before));

  await plan('cabd', TODAY);
  await vi.waitFor(() => expect(ids()).toBe('x'));
  expect(savePlan).toHaveBeenCalledTimes(1);
  // Only the server's plan changes; the store isn't told that `d` now stands on today.
  kept = { ...kept, [TODAY]: [{ id: 'd' }] }; // in another window
  await plan('bdca', TOMORROW, former);
  // The former order was abxcd. Without `d` that leaves abxc, though the tasks return as b, d, c,
  // a: each has to find its place among the entries already there.
  await vi.waitFor(() => expect(ids()).toBe('abxc'));
  expect(kept[TODAY]).toEqual([{ id: 'd' }]);
});
