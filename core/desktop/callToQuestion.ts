import { startStopwatch } from '../lib/clock.ts';
import { desktopBridge, sendToDesktop } from './desktopBridge.ts';

/** Milliseconds in which a question is the answer to what was chosen in the tray. */
const LASTS = 30_000;

let sinceCommand = () => Infinity;

/** Notes that the person has just chosen something in the tray. */
export function noteTrayCommand(): void {
  sinceCommand = startStopwatch();
}

/**
 * Calls the person to a question that opens in the window. After a command in the tray the window comes forward, since it
 * may be minimised; whoever is at work elsewhere keeps the focus, and gets the `notice`, if there is one.
 */
export function callToQuestion(notice?: { readonly title: string; readonly text: string }): void {
  if (sinceCommand() < LASTS) {
    sinceCommand = () => Infinity;
    sendToDesktop('show-window', null);
  } else if (notice && !document.hasFocus()) {
    desktopBridge()?.showNotification?.(notice.title, notice.text, {});
  }
}
