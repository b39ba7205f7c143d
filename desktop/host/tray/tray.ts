/*
 * Holds the latest timers, branch and tasks sent by the page and redraws the tray from them. An
 * `update-menu-bar` message is merged into `state` and the whole menu is built anew, while
 * `update-timer-status` changes the picture alone. As long as a timer runs, an interval refreshes
 * the tooltip; the menu keeps the times it was built with.
 */
import type { TrayState } from '#core/desktop/messages.ts';
import type { Host } from '../host.ts';
import type { Tray } from '../platform.ts';
import { createTray, showTimerStatus } from './trayIcon.ts';
import { trayMenu } from './trayMenu.ts';
import { trayTooltip } from './trayTooltip.ts';

/** Keeps the icon in the menu bar or system tray, with the person's timers. Windows has none. */
export function startTray(host: Host, checkForUpdate: () => Promise<void>, mayEnd: () => Promise<boolean>): void {
  const { platform, system, subscribe } = host;
  let state: TrayState = { activeTimers: [], recentTasks: [] };
  let tray: Tray | undefined;
  let refreshing: NodeJS.Timeout | undefined;

  function showTooltip(): void {
    tray?.setToolTip(trayTooltip(state.activeTimers));
  }

  function rebuildTrayMenu(): void {
    // Cleared on every rebuild, ahead of the check for a tray, so no more than one interval is
    // ever alive.
    clearInterval(refreshing);
    if (!tray) return;
    tray.setContextMenu(platform.Menu.buildFromTemplate(trayMenu(state, host, checkForUpdate, mayEnd)));
    showTooltip();
    if (state.activeTimers.some(({ isRunning }) => isRunning)) refreshing = setInterval(showTooltip, 1000);
  }

  subscribe('update-menu-bar', (changes) => {
    console.log('[Background] Update menu bar called with state:', changes);
    // Fields a message leaves out keep their value: `{ recentTasks: [] }` does not touch the
    // timers.
    state = { ...state, ...changes };
    rebuildTrayMenu();
  });
  subscribe('update-timer-status', (isRunning) => {
    console.log('[Background] Update timer status called, isRunning:', isRunning);
    if (tray) showTimerStatus(tray, host, isRunning);
  });

  if (system !== 'darwin' && system !== 'linux') {
    console.log('[Background] Skipping menu bar creation for platform:', system);
    return;
  }
  console.log('[Background] Creating menu bar for platform:', system);
  try {
    tray = createTray(host);
    rebuildTrayMenu();
    console.log('[Background] Menu bar created successfully:', true);
  } catch (error) {
    console.error('[Background] Failed to create menu bar:', error);
  }
  // Not before the windows are closed: one of them may have the program stay.
  platform.app.on('will-quit', () => {
    clearInterval(refreshing);
    tray?.destroy();
    // A message that comes after this finds no tray and starts no new interval.
    tray = undefined;
  });
}
