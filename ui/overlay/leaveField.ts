const FIELDS =
  'textarea, [contenteditable]:not([contenteditable="false"]), input:not([type="checkbox"], [type="radio"])';

/** Takes the focus out of a field, to the panel around it. Says whether there was one to leave. */
export function leaveField(panel: HTMLElement): boolean {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement && focused.matches(FIELDS))) return false;
  if (panel.contains(focused)) panel.focus();
  else focused.blur();
  return true;
}
