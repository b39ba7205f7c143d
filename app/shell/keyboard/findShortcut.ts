import { isEditable } from '#ui/keyboard/isEditable.ts';
import { isMac } from '#ui/keyboard/isMac.ts';
import type { KeyboardShortcut } from '#ui/keyboard/shortcuts.ts';

type KeyPress = Pick<KeyboardEvent, 'key' | 'code' | 'shiftKey' | 'altKey' | 'ctrlKey' | 'metaKey'>;

const ALIASES: ReadonlyMap<string, string> = new Map([
  ['cmd', 'meta'],
  ['command', 'meta'],
  ['ctrl', 'control'],
  ['esc', 'escape'],
  ['del', 'delete'],
  ['ins', 'insert'],
  ['opt', 'alt'],
  ['option', 'alt'],
]);

const IS_HELD: ReadonlyMap<string, (press: KeyPress) => boolean> = new Map([
  ['shift', (press) => press.shiftKey],
  ['alt', (press) => press.altKey],
  ['control', (press) => press.ctrlKey],
  ['meta', (press) => (isMac() ? press.metaKey : press.ctrlKey)],
]);

/**
 * The shortcut that a key press belongs to: of several, the one that names the most modifiers, and then the first. In a
 * field, keys without a modifier are for typing.
 */
export function findShortcut(
  shortcuts: readonly KeyboardShortcut[],
  press: KeyPress,
  focused: Element | null,
): KeyboardShortcut | undefined {
  const pressed = pressedKey(press);
  const isTyping = isEditable(focused);
  let found: KeyboardShortcut | undefined;
  let most = -1;
  for (const shortcut of shortcuts) {
    if (shortcut.enabled === false) continue;
    const names = shortcut.keys.map(normalise);
    const modifiers = names.filter((name) => IS_HELD.has(name));
    const ordinary = names.filter((name) => !IS_HELD.has(name));
    const isPressed =
      modifiers.every((name) => IS_HELD.get(name)!(press)) &&
      (ordinary.length === 0 || ordinary.includes(pressed)) &&
      (modifiers.length > 0 || !isTyping);
    if (!isPressed || modifiers.length <= most) continue;
    found = shortcut;
    most = modifiers.length;
  }
  return found;
}

/** Letters of other alphabets count as what the key has in Latin, as in the browser's own shortcuts. */
function pressedKey({ key, code }: KeyPress): string {
  const latin = /^Key([A-Z])$/.exec(code)?.[1];
  return normalise(latin && /^[^\p{ASCII}\p{Script=Latin}]$/u.test(key) ? latin : key);
}

/** Browsers send key presses without a name when they fill in a form. */
function normalise(name: string | undefined): string {
  const lowerCase = name?.toLowerCase() ?? '';
  return ALIASES.get(lowerCase) ?? lowerCase;
}
