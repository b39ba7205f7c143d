/*
 * Renders the hook in a test app, announces status changes as other parts of the page would, and
 * reads the toasts from the document. The toast has to come for the person's own running timer
 * only, fade once that timer is gone from the list, and stop it by its button. The stop request is
 * mocked, so the store changes only by the answer that is set here.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { stopTimer } from '#core/services/timers.ts';
import { announceStatus } from '#core/tasks/announceStatus.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { useTimerReminder } from './useTimerReminder.ts';

vi.mock('#core/services/timers.ts', () => ({ stopTimer: vi.fn(), saveTimer: vi.fn() }));

const running = { status: 'running', task_title: 'Pins' } as const;

test('whoever finishes tasks is told of their own timer that runs on one of them, and stops it there', async () => {
  const timers = [
    sampleTimer({ ...running, id: 1, task_id: 't1' }),
    sampleTimer({ ...running, id: 2, task_id: 't2', company_user_id: 1002 }),
    sampleTimer({ id: 3, task_id: 't3', status: 'paused' }),
  ];
  const { store, user } = renderHookInApp(() => useTimerReminder(), { state: { timers } });
  vi.mocked(stopTimer).mockImplementation(async (timer) => ({
    success: true,
    timer: { ...savedTimer(timer), status: 'paused' },
  }));
  // All but the last announcement must stay silent: in-progress does not finish t1, the timer on
  // t2 is another person's, the one on t3 is paused, and t4 has none.
  act(() => {
    announceStatus([{ id: 't1', status: 'in-progress' }]);
    announceStatus(['t2', 't3', 't4'].map((id) => ({ id, status: 'completed' })));
    announceStatus(['t1', 't2'].map((id) => ({ id, status: 'completed' })));
  });
  const message = 'Your timer on “Pins” still runs.';
  const toast = (await screen.findByText(message)).closest('[data-in]')!;
  // Without timer 1 the id of the running timer changes, and the cleanup of the hook's effect
  // aborts the toast's signal.
  act(() => store.setItem('timers', [timers[1]!]));
  await waitFor(() => expect(toast.getAttribute('data-in')).toBe('false')); // it fades

  act(() => store.setItem('timers', timers));
  act(() => announceStatus([{ id: 't1', status: 'closed' }]));
  // The faded toast is still in the document, hence two matches, and `at(-1)` below for the button
  // of the new one.
  await waitFor(() => expect(screen.getAllByText(message)).toHaveLength(2));
  await user.click(screen.getAllByRole('button', { name: 'Stop' }).at(-1)!);
  await waitFor(() => expect(store.now().timers.map(({ status }) => status)).toEqual(['paused', 'running', 'paused']));
});
