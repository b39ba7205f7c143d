import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { followServer } from '#core/lib/clock.ts';
import { trayTimers } from './trayTimers.ts';

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-11-12T15:00:00Z') }));
afterEach(() => {
  followServer(Date.now(), 0); // the clocks agree again
  vi.useRealTimers();
});

const timer = {
  company_user_id: 1001,
  status: 'paused',
  report_at: '2026-11-12 12:00:00',
  task_id: 'task',
  task_title: 'Price list',
  project_id: 'web',
  created_at: '2026-11-12 12:00:00',
  restarted_at: null,
  duration: 60,
};

test("lists the person's own timers with a task, running ones first and then the latest, fifteen at most", () => {
  const stopped = Array.from({ length: 17 }, (_, at) => ({
    ...timer,
    task_id: `stopped ${at}`,
    report_at: `2026-11-12 12:00:${10 + at}`,
  }));
  const running = ['10:00:00', '11:00:00'].map((at) => ({
    ...timer,
    task_id: `running ${at}`,
    status: 'running',
    report_at: `2026-11-12 ${at}`,
  }));
  const others = [
    { ...timer, task_id: null, status: 'running' },
    { ...timer, company_user_id: 1002, status: 'running' },
  ];
  expect(trayTimers([...others, ...stopped, ...running], [], 1001).map(({ taskId }) => taskId)).toEqual([
    'running 11:00:00',
    'running 10:00:00',
    ...Array.from({ length: 13 }, (_, at) => `stopped ${16 - at}`),
  ]);
});

test.each([
  [{ task_title: null }, '[WEB] Untitled Task'],
  [{ project_id: 'kestrel' }, '[KES] Price list'],
  [{ project_id: null }, 'Price list'],
])('names a timer with %j "%s"', (fields, title) => {
  const projects = [
    { id: 'web', name: 'Website', acronym: null },
    { id: 'kestrel', name: 'Outdoors', acronym: 'KES' },
  ];
  expect(trayTimers([{ ...timer, ...fields }], projects, 1001)).toMatchObject([{ taskTitle: title }]);
});

test('a running timer counts from where it went on', () => {
  const resumed = { ...timer, status: 'running', restarted_at: '2026-11-12 14:30:00' };
  expect(trayTimers([resumed], [], 1001)).toMatchObject([
    { startTime: Date.UTC(2026, 10, 12, 14, 30), duration: 60, isRunning: true },
  ]);
});

test('the tray, which counts on the clock of the machine, gets starts of that clock', () => {
  const resumed = { ...timer, status: 'running', restarted_at: '2026-11-12 14:30:00' };
  followServer(Date.now() - 3_600_000, 0); // the machine is an hour fast
  expect(trayTimers([resumed], [], 1001)).toMatchObject([{ startTime: Date.UTC(2026, 10, 12, 15, 30) }]);
});
