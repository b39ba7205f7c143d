import { startStopwatch } from '../lib/clock.ts';

const MINUTE = 60_000;
const LIMIT = 15 * MINUTE;
/** The first two come before all others of a click or touch. */
const INPUT = ['pointerdown', 'touchstart', 'mousedown', 'keydown'];

/**
 * Calls `onIdle` when nobody has used this page or another tab for 15 minutes, at the latest before the next input reaches
 * anything: a sleeping machine runs no timer. Returns the end of it.
 */
export function watchIdle(onIdle: () => void): () => void {
  const tabs = new BroadcastChannel('vault in use');
  let idle = startStopwatch();
  let sinceTold = () => Infinity;

  const check = () => {
    if (idle() >= LIMIT) onIdle();
  };
  const onInput = () => {
    check();
    idle = startStopwatch();
    if (sinceTold() < MINUTE) return;
    sinceTold = startStopwatch();
    tabs.postMessage(null);
  };
  tabs.onmessage = () => void (idle = startStopwatch());
  const timer = setInterval(check, MINUTE);
  for (const input of INPUT) window.addEventListener(input, onInput, { capture: true, passive: true });
  document.addEventListener('visibilitychange', check);

  return () => {
    tabs.close();
    clearInterval(timer);
    for (const input of INPUT) window.removeEventListener(input, onInput, { capture: true });
    document.removeEventListener('visibilitychange', check);
  };
}
