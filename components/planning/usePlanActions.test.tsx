/*
 * Runs the plan actions against a real store, with the server's side replaced by a variable that
 * `savePlan` overwrites and `getPlanner` returns. The tests therefore compare what was saved, not
 * only what is shown. Each loads the planner first, because the actions do nothing to a plan that
 * isn't there.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { loadPlanner } from '#core/planning/planner.ts';
import type { DayPlan } from '#core/records/planning.ts';
import { getPlanner, savePlan } from '#core/services/planner.ts';
import { scheduleTask } from '#core/services/taskPlanning.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { sampleTaskUser } from '#testing/samples/task.ts';
import { toastError, toastUndoable } from '#ui/toasts/toasts.ts';
import { usePlanActions } from './usePlanActions.ts';

vi.mock('#core/services/planner.ts');
vi.mock('#core/services/taskPlanning.ts');
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastUndoable: vi.fn() }));
vi.mock('#core/session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('#core/lib/inTurn.ts')).inTurn }));

test('of some quick moves a refused one goes back alone and says so; those that got no answer stay', async () => {
  let kept: DayPlan = { '2026-03-02': ['a', 'b', 'c', 'd', 'e'].map((id) => ({ id })) };
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks: {}, leads: [] }));
  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  // Only "b" is a refusal with a reason. "d" has no status and "e" a 502, so neither tells whether
  // the server took the day, and both moves have to stay.
  vi.mocked(scheduleTask).mockImplementation(async (id) => {
    if (id === 'b') return { success: false, status: 422, message: 'Not today.' };
    if (id === 'd') return { success: false };
    if (id === 'e') return { success: false, status: 502 }; // of a gateway
    return { success: true, task_user: sampleTaskUser() };
  });
  const store = createAppStore();
  await loadPlanner(store);
  const { result } = renderHook(usePlanActions, {
    wrapper: ({ children }) => <StoreContext value={store}>{children}</StoreContext>,
  });
  // All five start before any has its answer, so taking "b" back must not disturb the steps shown
  // after it.
  await Promise.all(['a', 'b', 'c', 'd', 'e'].map((id) => result.current.move(id, '2026-03-02', '2026-03-03')));
  const expected = { '2026-03-02': [{ id: 'b' }], '2026-03-03': [{ id: 'a' }, { id: 'c' }, { id: 'd' }, { id: 'e' }] };
  // `move` doesn't wait for the plan to be saved when a step stays, so the saved plan may lag
  // behind the promises.
  await vi.waitFor(() => expect(kept).toEqual(expected));
  expect(store.now().planner).toMatchObject({ plan: expected, unsavedSteps: [] });
  // One message for three answers without success: the unanswered moves raise none.
  expect(vi.mocked(toastError).mock.calls).toEqual([['Not today.']]);
});

test('what is removed from a day can be put back into its place, unless it was planned anew', async () => {
  // The entry stands between two others, so that putting it back at the end would fail the
  // comparison with `former`.
  let kept: DayPlan = { '2099-03-02': ['a', 'commitment_1', 'b'].map((id) => ({ id })) };
  const former = kept;
  vi.mocked(getPlanner).mockImplementation(async () => ({ success: true, plan: kept, blocks: {}, leads: [] }));
  vi.mocked(savePlan).mockImplementation(async (plan) => {
    kept = plan;
    return { success: true };
  });
  const store = createAppStore();
  await loadPlanner(store);
  const { result } = renderHook(usePlanActions, {
    wrapper: ({ children }) => <StoreContext value={store}>{children}</StoreContext>,
  });
  const remove = async () => {
    await result.current.remove('2099-03-02', 'commitment_1');
    // `remove` offers the undo without waiting for the save. An undo that ran earlier would not be
    // tested against a saved removal.
    await vi.waitFor(() => expect(kept['2099-03-02']).toHaveLength(2));
    const [message, undo] = vi.mocked(toastUndoable).mock.lastCall!;
    expect(message).toBe('Removed from Mar 2');
    return undo;
  };
  await (
    await remove()
  )();
  expect(kept).toEqual(former);
  const undo = await remove();
  // The undo in hand is from the removal, when the entry stood on no day. Now it stands on March
  // 3, so the undo must leave it there.
  await result.current.move('commitment_1', undefined, '2099-03-03');
  await undo();
  expect(kept['2099-03-03']).toEqual([{ id: 'commitment_1' }]);
});
