import type { Host } from '../host.ts';

/** Keeps the icon in the menu bar or system tray, with the person's timers. */
export function startTray(_host: Host, _checkForUpdate: () => Promise<void>): void {}
