/*
 * Runs plan steps through a store against a mocked planner service whose load and save share the
 * variable `kept`, so a saved plan is what the next load brings. A fresh store is loaded before
 * each test, with a, b and c on Monday. The tests then compare what the store shows with what
 * `kept` holds, while saves are refused or `kept` is changed from outside.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { DayPlan } from '../records/planning.ts';
import { getPlanner, savePlan } from '../services/planner.ts';
import { unsentTexts } from '../session/unsentTexts.ts';
import { type AppStore, createAppStore } from '../store/createAppStore.ts';
import { moveFrom, placeOf, putOnDay, takeOff } from './dayPlan.ts';
import { changePlan, loadPlanner } from './planner.ts';

vi.mock('../services/planner.ts');
vi.mock('../session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('../lib/inTurn.ts')).inTurn }));

const [MON, TUE, WED] = ['2026-03-02', '2026-03-03', '2026-03-04'] as const;

/** What the server has. */
let kept: DayPlan;
let store: AppStore;
const ids = (plan: DayPlan | undefined) =>
  Object.fromEntries(Object.entries(plan ?? {}).map(([day, entries]) => [day, entries.map(({ id }) => id).join(' ')]));

beforeEach(async () => {
  // Clears the recorded calls but not the implementations, so refusals set by one test have to be
  // replaced below.
  vi.clearAllMocks();
  kept = { [MON]: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] };
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks: {}, leads: [] }));
  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  store = createAppStore();
  await loadPlanner(store);
});

test('quick moves are steps on the newest plan, and only the last plan is sent', async () => {
  // Not awaited: a step shows before the first wait, so all three moves are in view at once. This
  // call begins the saving, and its promise settles only after the later steps went out too.
  const first = changePlan(store, putOnDay('a', TUE));
  void changePlan(store, putOnDay('b', TUE, 'a'));
  void changePlan(store, takeOff('c'));
  expect(ids(store.now().planner?.plan)).toEqual({ [MON]: '', [TUE]: 'b a' });
  // The send loads this day before it saves and lays the steps over it; sending the store's own
  // plan would drop lead_7.
  kept = { ...kept, [WED]: [{ id: 'lead_7' }] }; // another window, or the server
  await first;
  expect(ids(kept)).toEqual({ [MON]: '', [TUE]: 'b a', [WED]: 'lead_7' });
  expect(ids(store.now().planner?.plan)).toEqual(ids(kept));
  expect(vi.mocked(savePlan).mock.calls.length).toBeLessThan(3);
});

test('a plan that could not be saved stays, also over a load, and goes out with the next step', async () => {
  vi.mocked(savePlan).mockResolvedValue({ success: false });
  expect(await changePlan(store, putOnDay('a', TUE))).toMatchObject({ success: false });
  await loadPlanner(store);
  expect(ids(store.now().planner?.plan)[TUE]).toBe('a');
  // The load sends the refused step again without waiting for it. If that try is still ending when
  // b moves, its loop finds b's step not among the refused and goes round once more.
  await vi.waitFor(() => expect(savePlan).toHaveBeenCalledTimes(2));
  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  void changePlan(store, putOnDay('b', TUE));
  await vi.waitFor(() => expect(ids(kept)).toEqual({ [MON]: 'c', [TUE]: 'a b' }));
});

test('one move goes back to its place unless the entry has gone on', () => {
  const before = kept;
  const moved = putOnDay('b', TUE)(before);
  expect(ids(moveFrom('b', TUE, placeOf('b', before))(moved))).toEqual({ [MON]: 'a b c', [TUE]: '' });
  const goneOn = putOnDay('b', WED)(moved);
  // The same object, not just an equal one, since `showStep` takes identity to mean that nothing
  // changed.
  expect(moveFrom('b', TUE, placeOf('b', before))(goneOn)).toBe(goneOn);
});

test('without a plan nothing can be planned, since an empty one would go to the server', async () => {
  vi.mocked(getPlanner).mockResolvedValue({ success: false });
  const other = createAppStore();
  await loadPlanner(other);
  expect(await changePlan(other, putOnDay('a', TUE))).toBeUndefined();
  expect(savePlan).not.toHaveBeenCalled();
});

test('a move that a closed page could not save is made by the next one, unless the entry has gone on', async () => {
  vi.mocked(savePlan).mockResolvedValue({ success: false });
  await changePlan(store, putOnDay('a', TUE, 'b'));
  await changePlan(store, putOnDay('b', TUE));
  await changePlan(store, takeOff('c'));
  const left = [...unsentTexts.now()];
  void unsentTexts.forgetAll(); // and with it what the closed page would hold
  await vi.waitFor(() => expect(unsentTexts.now().size).toBe(0));
  for (const [place, text] of left) unsentTexts.keep(place, text);

  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  // The left moves all start from Monday. b is no longer there, so its move is dropped, while
  // those of a and c go out.
  kept = { [MON]: [{ id: 'a' }, { id: 'c' }], [WED]: [{ id: 'b' }] }; // moved on another machine
  // A new store has no unsaved steps, so the moves can only come from the texts put back above.
  await loadPlanner(createAppStore());
  await vi.waitFor(() => expect(unsentTexts.now().size).toBe(0));
  expect(ids(kept)).toEqual({ [MON]: '', [TUE]: 'a', [WED]: 'b' });
});
