/*
 * Runs the reminder dialog against a faked clock and the real localStorage, where announceBlocks
 * notes what it has told. renderAt sets the time before it renders, pass then moves the clock
 * inside act, and reminder reads the dialog's text, undefined while none is open. Storage is
 * emptied before each test, since a note left by one would silence the same block in the next.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TimeBlock } from '#core/records/planning.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { PlanBlockReminder } from './PlanBlockReminder.tsx';

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
});
afterEach(() => void vi.useRealTimers());

const at9 = (taskId: string | null, label?: string): TimeBlock => ({ taskId, label, startMin: 540, endMin: 600 });
const tasks = [sampleTask(), sampleTask({ id: 'a2', title: 'Call Theo' })];

function renderAt(time: string, blocks: readonly TimeBlock[]) {
  vi.setSystemTime(new Date(`2026-11-10T${time}`));
  const onStart = vi.fn();
  return {
    ...renderInApp(<PlanBlockReminder blocks={blocks} tasks={tasks} date="2026-11-10" onStart={onStart} />),
    onStart,
  };
}
const pass = (seconds: number) => act(() => void vi.advanceTimersByTime(seconds * 1000));
const reminder = () => screen.queryByRole('dialog', { name: "It's time" })?.textContent;

test('a task is offered in the minute that it is planned for, once', async () => {
  // Just the last can be offered: announceBlocks drops a null taskId and a commitment, and 'gone'
  // matches no task in the list.
  const blocks = [at9(null), at9('commitment_7'), at9('gone'), at9('a1', 'Clusters')];
  // A note of the day before, which is cleared when a block of this day is announced; the check of
  // the keys below relies on it.
  localStorage.setItem('planBlockFired_2026-11-09', '[]');
  const { user, onStart, unmount } = renderAt('08:59:58', blocks);
  expect(reminder()).toBeUndefined();
  pass(2);
  // The clock now stands at 09:00:00 and the block is due, but the key press holds the dialog
  // back: still hidden after 0.9 seconds, open after 1.9.
  fireEvent.keyDown(document.body, { key: 'a' }); // in the middle of a word
  pass(0.9);
  expect(reminder()).toBeUndefined();
  pass(1);
  expect(reminder()).toContain('Clusters9:00 AM – 10:00 AM');
  await user.click(screen.getByRole('button', { name: 'Start timer' }));
  expect(onStart).toHaveBeenCalledWith({ taskId: 'a1', projectId: null, title: 'Clusters', duration: 3600 });
  expect(reminder()).toBeUndefined();
  expect(Object.keys(localStorage)).toEqual(['planBlockFired_2026-11-10']);
  // A new mount starts with an empty queue, yet the minute is still 540, so only the note in
  // localStorage keeps the block from being told again.
  unmount();
  renderAt('09:00:30', blocks);
  pass(2);
  expect(reminder()).toBeUndefined();
});

test('nothing is offered late', () => {
  renderAt('09:01:00', [at9('a1')]);
  pass(2);
  expect(reminder()).toBeUndefined();
});

test('two tasks of one minute are offered one after the other', async () => {
  const { user } = renderAt('09:00:10', [at9('a1'), at9('a2')]);
  pass(1);
  expect(reminder()).toContain('Fix the map');
  await user.click(screen.getByRole('button', { name: 'Not now' }));
  expect(reminder()).toContain('Call Theo');
  await user.click(screen.getByRole('button', { name: 'Not now' }));
  expect(reminder()).toBeUndefined();
});
