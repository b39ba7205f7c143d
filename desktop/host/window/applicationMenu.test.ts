import { expect, test, vi } from 'vitest';
import { choose, createTestPlatform, readMenu } from '#testing/testPlatform.ts';
import { setApplicationMenu } from './applicationMenu.ts';

test('holds the standard menus, and one of the program that looks for updates', () => {
  const { applicationMenu, platform } = createTestPlatform();
  const check = vi.fn<() => Promise<void>>(async () => {});
  setApplicationMenu(platform, check);
  const items = applicationMenu.items!;
  expect(readMenu(items)).toEqual(['Tallowmere', 'editMenu', 'viewMenu', 'windowMenu']);
  const CHECK = 'Check for Updates (v1.2.3)';
  expect(readMenu(items[0]!.submenu!)).toEqual(['about', CHECK, '-', 'hide', 'hideOthers', 'unhide', '-', 'quit']);
  choose(items, 'Tallowmere', CHECK);
  expect(check).toHaveBeenCalledOnce();
});
