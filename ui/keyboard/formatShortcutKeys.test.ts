import { expect, test, vi } from 'vitest';
import { formatShortcutKeys } from './formatShortcutKeys.ts';

test.each([
  [['cmd', 'shift', 'a'], '⌘⇧A', 'Ctrl+Shift+A'],
  [['Cmd', '/'], '⌘/', 'Ctrl+/'],
  [['ctrl', 'alt', 'Enter'], '⌃⌥↵', 'Ctrl+Alt+↵'],
  [['esc'], 'Esc', 'Esc'],
])('%j reads %s on a Mac, %s elsewhere', (keys, onMac, elsewhere) => {
  const platform = vi.spyOn(navigator, 'platform', 'get');
  platform.mockReturnValue('MacIntel');
  expect(formatShortcutKeys(keys)).toBe(onMac);
  platform.mockReturnValue('Win32');
  expect(formatShortcutKeys(keys)).toBe(elsewhere);
});
