import { expect, test, vi } from 'vitest';
import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { findShortcut } from './findShortcut.ts';

const shortcuts = Object.values(KEYBOARD_SHORTCUTS).map((entry) => ({ ...entry, handler: () => {} }));

test.each([
  ['MacIntel', 'Meta', 'a', undefined],
  ['MacIntel', 'Meta Shift', 'A', 'new-task'],
  ['MacIntel', 'Meta Shift', 'k', 'new-commitment'],
  ['MacIntel', 'Meta', 'k', 'magic-search'],
  ['MacIntel', 'Control', '/', undefined],
  ['Win32', 'Control', '/', 'toggle-help'],
  ['Win32', 'Control Shift', '/', 'toggle-help'], // Shift+7 on a German keyboard
  ['Win32', 'Meta', '/', undefined],
  ['Linux x86_64', 'Control Shift', 'Enter', 'start-timer'],
  ['Win32', 'Control', 'л', 'magic-search'], // Cyrillic, on the key of K
  ['Win32', 'Control', 'ö', undefined], // Latin letters are what they say
])('on %s, %s and %s mean %s', (platform, held, key, id) => {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue(platform);
  const press = {
    key,
    code: 'KeyK',
    shiftKey: held.includes('Shift'),
    altKey: false,
    ctrlKey: held.includes('Control'),
    metaKey: held.includes('Meta'),
  };
  expect(findShortcut(shortcuts, press, null)?.id).toBe(id);
});
