import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskDetails } from '#testing/samples/task.ts';
import { notify } from '../notify.ts';
import { getTaskQuick, updateTask } from '../services/tasks.ts';
import { startSession } from '../session/session.ts';
import { useSelect } from '../store/useAppContext.ts';
import { changeTask } from './changeTask.ts';
import { patchTask } from './patchTask.ts';
import { useEditedTask } from './useEditedTask.ts';

vi.mock('../services/tasks.ts', () => ({ getTaskQuick: vi.fn(), updateTask: vi.fn() }));
vi.mock('../notify.ts', () => ({ notify: vi.fn(), subscribeToNotifications: vi.fn() }));

test('edits show at once and hold against live news; of several, the refused one alone goes back', async () => {
  const task = sampleTask({ priority: 'low', status: 'open', note: 'old' });
  const { store, result } = renderHookInApp(() => useEditedTask(useSelect('tasks', ([first]) => first!)), {
    state: { tasks: [task] },
  });
  const shown = () => [result.current.priority, result.current.status, result.current.note];
  const requests: ((isAccepted: boolean) => void)[] = [];
  vi.mocked(updateTask).mockImplementation(
    (changes) =>
      new Promise((answer) => {
        requests.push((isAccepted) => {
          if (!isAccepted) return answer({ success: false, status: 422 });
          const { tags: _, attachments: __, ...fields } = changes;
          answer({ success: true, task: { ...task, ...fields } as typeof task });
        });
      }),
  );

  const answers = [{ priority: 'urgent' } as const, { status: 'in-progress' }, { note: 'new' }].map((change) =>
    changeTask(store, { id: task.id, ...change }),
  );
  await act(async () => patchTask(store, task.id, { ...task, title: 'By a colleague' }));
  expect(shown()).toEqual(['urgent', 'in-progress', 'new']);

  for (const isAccepted of [true, false, true]) {
    await vi.waitFor(() => expect(requests).toHaveLength(1)); // one after the other
    await act(async () => requests.pop()!(isAccepted));
  }
  await act(() => Promise.all(answers));
  expect(shown()).toEqual(['urgent', 'open', 'new']);
  expect(store.now().tasks).toEqual([{ ...task, title: 'By a colleague', priority: 'urgent', note: 'new' }]);
});

test('what the answer to a change leaves out is as it was sent', async () => {
  const before = sampleTask({ needs_direction: false, title: 'Map' });
  const { store } = renderHookInApp(() => undefined, { state: { tasks: [before] } });
  const { needs_direction: _, ...task } = before;
  vi.mocked(updateTask).mockResolvedValue({ success: true, task: task as typeof before });
  await act(() => changeTask(store, { id: before.id, needs_direction: true }));
  expect(store.now().tasks).toEqual([{ ...before, needs_direction: true }]);
});

test.each([
  ['admin', { worker_payout_approved: false }],
  ['user', {}],
] as const)('a reopened task loses the approval of its payout; %s', async (role, sentAlong) => {
  const before = sampleTask({ status: 'completed', worker_payout_approved: true });
  const { store } = renderHookInApp(() => undefined, {
    state: { finishedTasks: [before], userData: sampleUserData({ role, companyUser: { user_role: role } }) },
  });
  const now = { ...before, status: 'open', worker_payout_approved: false };
  vi.mocked(updateTask).mockResolvedValue({ success: true, task: now });
  vi.mocked(notify).mockClear();
  await act(() => changeTask(store, { id: before.id, status: 'open' }));
  expect(updateTask).toHaveBeenLastCalledWith({ id: before.id, status: 'open', ...sentAlong });
  expect(store.now().finishedTasks[0]!.worker_payout_approved).toBe(false);
  const [told] = vi.mocked(notify).mock.calls.flat();
  if (role === 'user') return expect(told).toBeUndefined();
  expect(told).toMatchObject({ kind: 'undoable', text: `Payout no longer approved: ${before.title}` });
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...sampleTaskDetails(now) });
  await act(async () => (told as { readonly undo: () => unknown }).undo());
  expect(updateTask).toHaveBeenLastCalledWith(
    expect.objectContaining({ id: before.id, status: 'completed', worker_payout_approved: true }),
  );
  const sent = vi.mocked(updateTask).mock.calls.length;
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...sampleTaskDetails({ ...now, status: 'hold' }) });
  await act(async () => (told as { readonly undo: () => unknown }).undo());
  expect(updateTask).toHaveBeenCalledTimes(sent);
  expect(notify).toHaveBeenLastCalledWith({ kind: 'failure', text: 'The task has been changed since.' });
});

test("what still waits when somebody signs out is not changed in the next person's name", async () => {
  const signedOut = { success: false, signedOut: true } as const;
  const { store } = renderHookInApp(() => undefined);
  startSession(sampleUserData({ user_id: 1 }));
  let answer!: (sent: typeof signedOut) => void;
  vi.mocked(updateTask)
    .mockReset()
    .mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const changes = ['urgent', 'low'].map((priority) => changeTask(store, { id: 'a1', priority } as { id: string }));
  await vi.waitFor(() => expect(updateTask).toHaveBeenCalledOnce());
  startSession(sampleUserData({ user_id: 2 }));
  answer(signedOut);
  expect(await Promise.all(changes)).toEqual([signedOut, signedOut]);
  expect(updateTask).toHaveBeenCalledOnce();
});
