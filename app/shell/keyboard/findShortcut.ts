import { isMac } from '#ui/keyboard/isMac.ts';
import type { KeyboardShortcut } from '#ui/keyboard/shortcuts.ts';
import { isEditable } from './isEditable.ts';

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

/** The first shortcut that a key press belongs to. In a field, keys without a modifier are for typing. */
export function findShortcut(
  shortcuts: readonly KeyboardShortcut[],
  press: KeyPress,
  focused: Element | null,
): KeyboardShortcut | undefined {
  const pressed = pressedKey(press);
  const isTyping = isEditable(focused);
  return shortcuts.find(({ enabled, keys }) => {
    if (enabled === false) return false;
    const names = keys.map(normalise);
    const modifiers = names.filter((name) => IS_HELD.has(name));
    const ordinary = names.filter((name) => !IS_HELD.has(name));
    return (
      modifiers.every((name) => IS_HELD.get(name)!(press)) &&
      (ordinary.length === 0 || ordinary.includes(pressed)) &&
      (modifiers.length > 0 || !isTyping)
    );
  });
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
