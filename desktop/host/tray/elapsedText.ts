import type { TrayTimer } from '#core/desktop/messages.ts';

/** A timer's time up to now: "1h 2m", "2m 5s" or "59s". */
export function elapsedText({ startTime, duration, isRunning }: TrayTimer): string {
  const sinceStart = Math.floor((Date.now() - startTime) / 1000);
  const seconds = duration + (isRunning ? Math.max(sinceStart, 0) : 0); // the server's clock may be ahead
  const [h, m, s] = [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60), seconds % 60];
  if (h > 0) return `${h}h ${m}m`;
  return m > 0 ? `${m}m ${s}s` : `${s}s`;
}
