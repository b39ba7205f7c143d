import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createTestHost, createTestPlatform } from '#testing/testPlatform.ts';
import { startBadge } from './badge.ts';
import { drawBadge } from './drawBadge.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function start(system: NodeJS.Platform) {
  const platform = createTestPlatform();
  startBadge(createTestHost(platform, system));
  return {
    ...platform,
    window: platform.windows[0]!,
    update: (unread: number) => platform.send('update-badge', unread),
  };
}

test('Windows shows the count on the taskbar, and flashes for five seconds after the last one', () => {
  const { window, update } = start('win32');
  update(3);
  vi.advanceTimersByTime(4000);
  update(5);
  expect(window.setOverlayIcon.mock.lastCall).toEqual([
    expect.objectContaining({ source: drawBadge(5, 76.8) }),
    '5 Unread Messages',
  ]);
  vi.advanceTimersByTime(4999);
  expect(window.flashFrame).toHaveBeenLastCalledWith(true);
  vi.advanceTimersByTime(1);
  expect(window.flashFrame).toHaveBeenLastCalledWith(false);

  update(6);
  update(0);
  expect(window.setOverlayIcon).toHaveBeenLastCalledWith(null, '');
  expect(window.flashFrame).toHaveBeenLastCalledWith(false);
  expect(vi.getTimerCount()).toBe(0);

  window.destroy();
  expect(() => update(7)).not.toThrow();
});

test('macOS shows the count in the dock, which bounces each time', () => {
  const { platform, update } = start('darwin');
  for (const unread of [7, 7, 0]) update(unread);
  expect(platform.app.dock.setBadge.mock.calls).toEqual([['7'], ['7'], ['']]);
  expect(platform.app.dock.bounce.mock.calls).toEqual([['informational'], ['informational']]);
});

test('Linux shows the count in an icon of its own, while there is one', () => {
  const { trays, update } = start('linux');
  update(0);
  expect(trays).toEqual([]);
  update(4);
  update(12);
  expect(trays).toMatchObject([{ image: { source: drawBadge(12, 64) }, isDestroyed: false }]);
  update(0);
  update(0);
  expect(trays).toMatchObject([{ isDestroyed: true }]);
  update(1);
  expect(trays).toHaveLength(2);
});
