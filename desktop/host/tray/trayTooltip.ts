import type { TrayTimer } from '#core/desktop/messages.ts';
import { elapsedText } from './elapsedText.ts';

/** Names the timer that runs, and its time up to now. */
export function trayTooltip(timers: readonly TrayTimer[]): string {
  if (timers.length === 0) return 'Tallowmere';
  const running = timers.find(({ isRunning }) => isRunning);
  return running ? `Tallowmere - ${running.taskTitle} (${elapsedText(running)})` : 'Tallowmere - Timers paused';
}
