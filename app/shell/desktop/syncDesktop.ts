import { desktopBridge, sendToDesktop } from '#core/desktop/desktopBridge.ts';
import type { TrayTimer } from '#core/desktop/messages.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { trayTimers } from './trayTimers.ts';

/** Milliseconds. */
const LOOK_AT_CLOCK = 10_000;
const SHOWN_IN_TRAY: readonly PropertyKey[] = ['timers', 'isTimersInitialLoading', 'projects', 'userData'];

/** Keeps the desktop's tray and badge in step with the state. Returns the end of it. */
export function syncDesktop(store: AppStore): () => void {
  if (!desktopBridge()) return () => undefined;
  let sent: readonly TrayTimer[] | undefined;

  function sendTimers(): void {
    const { timers, isTimersInitialLoading, projects, userData } = store.now();
    if (userData && isTimersInitialLoading) return; // the tray goes on showing what it knows
    const activeTimers = trayTimers(timers, projects, userData?.companyUser?.id);
    if (isEqualObject(activeTimers, sent)) return;
    sent = activeTimers;
    sendToDesktop('update-menu-bar', { activeTimers });
    sendToDesktop(
      'update-timer-status',
      activeTimers.some(({ isRunning }) => isRunning),
    );
  }

  function sendBadge(): void {
    sendToDesktop('update-badge', store.now().unreadNumMessages || 0);
  }

  sendTimers();
  sendBadge();
  const looking = setInterval(sendTimers, LOOK_AT_CLOCK); // the tray counts on the machine's clock, which may be set
  const stop = store.listen((key) => {
    if (SHOWN_IN_TRAY.includes(key)) sendTimers();
    else if (key === 'unreadNumMessages') sendBadge();
  });
  return () => {
    clearInterval(looking);
    stop();
  };
}
