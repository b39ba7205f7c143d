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
  act(() => {
    announceStatus(['t1'], 'in-progress');
    announceStatus(['t2', 't3', 't4'], 'completed');
    announceStatus(['t1', 't2'], 'completed');
  });
  await user.click(await screen.findByRole('button', { name: 'Stop' }));
  expect(screen.getAllByText('Your timer on “Pins” still runs.')).toHaveLength(1);
  await waitFor(() => expect(store.now().timers.map(({ status }) => status)).toEqual(['paused', 'running', 'paused']));
});
