/*
 * Drives the tray through the messages the page sends, and reads back its menu, tooltip and
 * picture from a test platform. `start` puts a tray on that platform for one operating system;
 * `update` and `send` play the page, `choose` plays the person at the menu. Time is faked in every
 * test, so the times in labels are exact and the live intervals can be counted.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TrayState, TrayTimer } from '#core/desktop/messages.ts';
import { choose, createTestHost, createTestPlatform, readMenu } from '#testing/testPlatform.ts';
import { startTray } from './tray.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const timer = (fields: Partial<TrayTimer> = {}): TrayTimer => ({
  taskId: 'ferry',
  taskTitle: 'Ferry',
  startTime: Date.now(),
  duration: 125,
  isRunning: false,
  ...fields,
});

function start(system: NodeJS.Platform = 'linux', { missing = [] as string[] } = {}) {
  const platform = createTestPlatform();
  platform.missingImages.push(...missing);
  const check = vi.fn<() => Promise<void>>(async () => {});
  const mayEnd = vi.fn<() => Promise<boolean>>(async () => true);
  startTray(createTestHost(platform, system), check, mayEnd);
  return {
    ...platform,
    check,
    mayEnd,
    tray: platform.trays[0]!,
    window: platform.windows[0]!,
    update: (state: Partial<TrayState>) => platform.send('update-menu-bar', state),
  };
}

const COMMANDS = ['Open Tallowmere', 'New Task', 'Check for Updates (v1.2.3)', '-', 'Quit'];

test.each<[string, () => Partial<TrayState>, string[], string]>([
  ['nothing', () => ({}), ['No Active Timers', '-'], 'Tallowmere'],
  [
    'timers of which one runs',
    () => ({
      activeTimers: [
        timer(),
        timer({ taskTitle: 'R&D_1', duration: 3600, startTime: Date.now() - 61_900, isRunning: true }),
      ],
    }),
    ['⏱️  Active Timers', '⏸ Ferry - 2m 5s', '▶️ R&&D_1 - 1h 1m', '-'],
    'Tallowmere - R&D_1 (1h 1m)',
  ],
  [
    'paused timers',
    () => ({ activeTimers: [timer({ duration: 59 }), timer({ duration: 3725 }), timer({ duration: 0 })] }),
    ['⏱️  Active Timers', '⏸ Ferry - 59s', '⏸ Ferry - 1h 2m', '⏸ Ferry - 0s', '-'],
    'Tallowmere - Timers paused',
  ],
  [
    'a branch and tasks',
    () => ({ currentBranch: 'a&b', recentTasks: [{ id: 'ferry', title: 'Ferry' }] }),
    ['No Active Timers', '-', '🌿 a&&b', '-', 'Recent Tasks', '-'],
    'Tallowmere',
  ],
])('lists %s', (_, state, items, tooltip) => {
  const { tray, update } = start();
  update(state());
  expect(readMenu(tray.menu)).toEqual([...items, ...COMMANDS]);
  expect(tray.tooltip).toBe(tooltip);
});

test('counts the running time in its tooltip for as long as a timer runs', () => {
  const { tray, update, platform } = start();
  update({ activeTimers: [timer({ duration: 0, isRunning: true })] });
  // Carries no timers, so the running one must survive the merge, and rebuilding the menu must
  // replace the interval rather than add a second.
  update({ recentTasks: [] });
  expect(vi.getTimerCount()).toBe(1);
  vi.advanceTimersByTime(3000);
  expect(tray.tooltip).toBe('Tallowmere - Ferry (3s)');
  update({ activeTimers: [] });
  expect(vi.getTimerCount()).toBe(0);

  update({ activeTimers: [timer({ isRunning: true })] });
  platform.app.emit('will-quit');
  expect(vi.getTimerCount()).toBe(0);
  expect(tray.isDestroyed).toBe(true);
});

test('passes commands for tasks on to the page, and brings the window forward where there is something to see', () => {
  const { tray, window, update } = start();
  const twice = { taskId: 'map', taskTitle: 'Map' };
  // Two timers share the task `map`, one running and one paused at 9 seconds. Commands go by task,
  // so the paused one offers Stop Timer as well.
  update({
    activeTimers: [timer(), timer({ ...twice, isRunning: true }), timer({ ...twice, duration: 9 })],
    recentTasks: [{ id: 'lamp', title: 'Lamp' }],
  });
  choose(tray.menu, '⏸ Ferry - 2m 5s', 'Start Timer');
  choose(tray.menu, '▶️ Map - 2m 5s', 'Stop Timer');
  choose(tray.menu, '⏸ Map - 9s', 'Stop Timer'); // the page stops what runs on this task
  choose(tray.menu, 'Recent Tasks', 'Lamp');
  // Starting and stopping leave the window where it is. The four calls counted below are View
  // Task, New Task, Open Tallowmere and the click on the icon.
  expect(window.show).not.toHaveBeenCalled();
  choose(tray.menu, '⏸ Ferry - 2m 5s', 'View Task');
  choose(tray.menu, 'New Task');
  choose(tray.menu, 'Open Tallowmere');
  tray.emit('click');
  expect(window.show).toHaveBeenCalledTimes(4);
  expect(window.webContents.sent).toEqual([
    ['toggle-timer', 'ferry', 'start'],
    ['toggle-timer', 'map', 'stop'],
    ['toggle-timer', 'map', 'stop'],
    ['start-task-timer', 'lamp'],
    ['view-task', 'ferry'],
    ['open-new-task-modal'],
  ]);
});

test('looks for updates, and ends the program on macOS too, unless the person would rather not', async () => {
  const { tray, check, mayEnd, state, window } = start('darwin');
  choose(tray.menu, 'Check for Updates (v1.2.3)');
  expect(check).toHaveBeenCalledOnce();
  const closed = vi.fn<() => void>();
  window.on('close', closed);
  mayEnd.mockResolvedValueOnce(false);
  choose(tray.menu, 'Quit');
  // Lets the refusal arrive before looking at the window; checked at once, the window would still
  // be there whatever the answer.
  await mayEnd.mock.results[0]!.value;
  expect(window.isDestroyed()).toBe(false);
  choose(tray.menu, 'Quit');
  await vi.waitFor(() => expect(state.hasEnded).toBe(true));
  expect(window.isDestroyed()).toBe(true);
  expect(closed).not.toHaveBeenCalled(); // its place is not saved
});

const IDLE = '/program/resources/icon-menubar.png';
const RUNNING = '/program/resources/icon-menubar-running.png';
test.each([
  { system: 'darwin', first: IDLE, isTemplate: true },
  { system: 'linux', first: '/program/resources/icon.png', isTemplate: false },
] as const)('on $system its icon shows whether a timer runs', ({ system, first, isTemplate }) => {
  const { tray, send } = start(system);
  const size = { width: 16, height: 16 };
  expect(tray.image).toMatchObject({ source: first, isTemplate, size });
  send('update-timer-status', true);
  expect(tray.image).toMatchObject({ source: RUNNING, isTemplate: false, size }); // in its own colours
  // Linux begins with `icon.png` but uses the idle menu bar picture from its first idle status on,
  // while macOS returns to the picture it began with, as a template again.
  send('update-timer-status', false);
  expect(tray.image).toMatchObject({ source: IDLE, isTemplate, size });
});

test('is there without its pictures as well', () => {
  // Both fallbacks are met here: without `icon.png` the tray goes up with an empty image, and
  // without the running picture the idle one stands in for it.
  const { tray, send } = start('linux', { missing: ['icon.png', 'icon-menubar-running.png'] });
  expect(tray.image.isEmpty()).toBe(true);
  expect(readMenu(tray.menu)).toContain('Quit');
  send('update-timer-status', true);
  expect(tray.image.source).toBe(IDLE);
});

test('Windows has no tray, and the page may tell it all the same', () => {
  const { trays, send, update } = start('win32');
  // There is no tray to rebuild, so even a running timer must not start the interval for the
  // tooltip.
  update({ activeTimers: [timer({ isRunning: true })] });
  send('update-timer-status', true);
  expect(trays).toEqual([]);
  expect(vi.getTimerCount()).toBe(0);
});
