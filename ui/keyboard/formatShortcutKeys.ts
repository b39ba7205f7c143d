import { isMac } from './isMac.ts';

type Labels = Readonly<Record<string, string>>;

const ON_MAC: Labels = { cmd: '⌘', meta: '⌘', ctrl: '⌃', control: '⌃', shift: '⇧', alt: '⌥' };
const ELSEWHERE: Labels = { cmd: 'Ctrl', meta: 'Ctrl', ctrl: 'Ctrl', control: 'Ctrl', shift: 'Shift', alt: 'Alt' };
const EVERYWHERE: Labels = {
  enter: '↵',
  escape: 'Esc',
  esc: 'Esc',
  arrowup: '↑',
  arrowdown: '↓',
  arrowleft: '←',
  arrowright: '→',
};

/** How the person's keyboard names a combination: "⌘⇧A", or "Ctrl+Shift+A". */
export function formatShortcutKeys(keys: readonly string[]): string {
  const labels = { ...EVERYWHERE, ...(isMac() ? ON_MAC : ELSEWHERE) };
  return keys.map((key) => labels[key.toLowerCase()] ?? key.toUpperCase()).join(isMac() ? '' : '+');
}
