import { screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { scheduleTask } from '#core/services/taskPlanning.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { StuckHelper } from './StuckHelper.tsx';

vi.mock('#core/services/taskPlanning.ts');
beforeEach(() => vi.setSystemTime(new Date('2026-11-12T12:00:00')));

test('who is stuck names one thing; what they typed stays until it is on today', async () => {
  const [onScheduled, onClose] = [vi.fn(), vi.fn()];
  const tasks = [sampleTask({ id: 'a1', title: 'Fix the map' }), sampleTask({ id: 'a2', title: 'Call Sam' })];
  const { user } = renderInApp(
    <StuckHelper open tasks={tasks} slipCounts={{ a1: 3, a2: 1 }} onScheduled={onScheduled} onClose={onClose} />,
  );
  const press = (name: string | RegExp) => user.click(screen.getByRole('button', { name }));
  expect(screen.getByText(/thing has been planned/).textContent).toMatch(/^1 thing has been planned for a day/);
  await press("Name the one I'm most stuck on");
  await press('Fix the map planned and passed 3 times');
  await user.keyboard('Ask for the key');

  vi.mocked(scheduleTask).mockResolvedValueOnce({ success: false });
  await user.keyboard('{Enter}');
  await screen.findByText("Couldn't put that on today");
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Ask for the key');
  expect(onClose).not.toHaveBeenCalled();

  const answer = { success: true as const, task_user: sampleTaskUser({ next_work_day: '2026-11-12' }) };
  vi.mocked(scheduleTask).mockResolvedValueOnce(answer);
  await press('Put it on today');
  await screen.findByText('On today: Ask for the key');
  expect(scheduleTask).toHaveBeenLastCalledWith('a1', '2026-11-12');
  expect(onScheduled).toHaveBeenCalledWith(answer);
  expect(onClose).toHaveBeenCalledOnce();
});
