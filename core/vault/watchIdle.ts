import { startStopwatch } from '../lib/clock.ts';

const MINUTE = 60_000;
const LIMIT = 15 * MINUTE;
/** The first comes before all others of a click or touch. */
const INPUT = ['pointerdown', 'mousedown', 'touchstart', 'keydown'];

/**
 * Calls `onIdle` when nobody has used the page for 15 minutes, at the latest before the next input reaches anything: a
 * sleeping machine runs no timer. Returns the end of it.
 */
export function watchIdle(onIdle: () => void): () => void {
  let idle = startStopwatch();
  const check = () => {
    if (idle() >= LIMIT) onIdle();
  };
  const onInput = () => {
    check();
    idle = startStopwatch();
  };
  const timer = setInterval(check, MINUTE);
  for (const input of INPUT) window.addEventListener(input, onInput, { capture: true, passive: true });
  document.addEventListener('visibilitychange', check);
  return () => {
    clearInterval(timer);
    for (const input of INPUT) window.removeEventListener(input, onInput, { capture: true });
    document.removeEventListener('visibilitychange', check);
  };
}
