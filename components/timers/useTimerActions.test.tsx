import { waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { present } from '#core/lib/clock.ts';
import type { Timer } from '#core/records/timer.ts';
import { restartTimer, saveTimer, startProjectTimer } from '#core/services/timers.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useTimerActions } from './useTimerActions.ts';

vi.mock('#ui/toasts/toastFailure.ts', () => ({ toastFailure: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastSuccess: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({
  restartTimer: vi.fn(),
  saveTimer: vi.fn(),
  startProjectTimer: vi.fn(),
}));
const request = vi.mocked(saveTimer);
beforeEach(() => void request.mockReset());

const timer = sampleTimer({ id: 7, notes: 'Call', duration: 60 });

function actionsOn(timers: readonly Timer[]) {
  const { store, result } = renderHookInApp(useTimerActions, { state: { timers } });
  return { store, actions: result.current };
}

test('a second save waits for the first, and is laid over what the server answered', async () => {
  const { store, actions } = actionsOn([timer]);
  let answerFirst!: (answer: Awaited<ReturnType<typeof saveTimer>>) => void;
  request.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  request.mockImplementationOnce(async (sent) => ({ success: true, timer: savedTimer(sent) }));

  const saves = [actions.save(timer, { notes: 'Call Sam' }), actions.save(timer, { duration: 90 })];
  await waitFor(() => expect(request).toHaveBeenCalledOnce());
  answerFirst({ success: true, timer: { ...timer, notes: 'Call Sam', report_at: '2026-11-12 09:00:00' } });
  await Promise.all(saves);

  const both = { ...timer, notes: 'Call Sam', duration: 90, report_at: '2026-11-12 09:00:00' };
  expect(request).toHaveBeenLastCalledWith(both);
  expect(store.now().timers).toEqual([both]);
});

test('the start of a timer sets a slow clock right', async () => {
  const created_at = new Date(Date.now() + 300_000).toISOString();
  vi.mocked(startProjectTimer).mockResolvedValueOnce({ success: true, timer: { ...timer, created_at } });
  await actionsOn([]).actions.start({ task_id: 'a1', is_billable: 1 });
  expect(Math.round((present() - Date.now()) / 60_000)).toBe(5);
});

test('a late answer does not start the clock of a timer again that another one has paused', async () => {
  const [running, other] = [
    { ...timer, status: 'running' },
    { ...timer, id: 8 },
  ];
  const { store, actions } = actionsOn([running, other]);
  let answerSave!: () => void;
  request.mockImplementationOnce(async (sent) => {
    await new Promise<void>((resolve) => (answerSave = resolve));
    return { success: true, timer: savedTimer(sent) };
  });
  vi.mocked(restartTimer).mockImplementationOnce(async (sent) => ({
    success: true,
    timer: { ...savedTimer(sent), status: 'running' },
    timers: [{ ...running, status: 'paused' }],
  }));

  const answers = [actions.save(running, { notes: 'Call Sam' }), actions.resume(other)];
  await waitFor(() => expect(request).toHaveBeenCalledOnce());
  answerSave();
  await Promise.all(answers);
  expect(store.now().timers.map(({ status }) => status)).toEqual(['paused', 'running']);
});

test('a failed save is told, changes nothing, and does not hold up the next', async () => {
  const { store, actions } = actionsOn([timer]);
  const failure = { success: false, message: 'No.' } as const;
  request
    .mockResolvedValueOnce(failure)
    .mockImplementationOnce(async (sent) => ({ success: true, timer: savedTimer(sent) }));

  const saves = [actions.save(timer, { notes: '' }, "Couldn't save the note."), actions.save(timer, { duration: 90 })];
  expect(await Promise.all(saves)).toEqual([undefined, { ...timer, duration: 90 }]);
  expect(toastFailure).toHaveBeenCalledExactlyOnceWith(failure, "Couldn't save the note.");
  expect(store.now().timers).toEqual([{ ...timer, duration: 90 }]);
});

test('whoever changes reviewed time is told that it waits for a review again', async () => {
  const reviewed = { ...timer, reviewed_at: '2026-11-12 09:00:00' };
  const { actions } = actionsOn([reviewed]);
  request.mockImplementation(async (sent) => {
    const reviewed_at = sent.duration === timer.duration ? sent.reviewed_at : null;
    return { success: true, timer: { ...savedTimer(sent), reviewed_at } };
  });
  await actions.save(reviewed, { notes: 'Call Sam' });
  expect(toastSuccess).not.toHaveBeenCalled();
  await actions.save(reviewed, { duration: 90 });
  expect(toastSuccess).toHaveBeenCalledExactlyOnceWith('Saved. This time waits for a review again.');
});
