export function GlobalKeyboardShortcuts() {
  return null;
}
