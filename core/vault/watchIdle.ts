import { startStopwatch } from '../lib/clock.ts';

const MINUTE = 60_000;
const LIMIT = 15 * MINUTE;
/** The first comes before all others of a click or touch. Who presses a button by voice or screen reader only clicks. */
const INPUT = ['pointerdown', 'mousedown', 'touchstart', 'keydown', 'click'];

/**
 * Calls `onIdle` when nobody has used the page for 15 minutes, at the latest before the next input reaches anything: a
 * sleeping machine runs no timer. Returns the end of it.
 */
export function watchIdle(onIdle: () => void): () => void {
  let idle = startStopwatch();
  let isOver = false;
  const check = () => {
    if (idle() >= LIMIT) onIdle();
  };
  const onInput = (event: Event) => {
    check();
    if (isOver) event.stopImmediatePropagation(); // it was meant for what is gone now
    idle = startStopwatch();
  };
  const timer = setInterval(check, MINUTE);
  for (const input of INPUT) window.addEventListener(input, onInput, { capture: true, passive: true });
  document.addEventListener('visibilitychange', check);
  return () => {
    isOver = true;
    clearInterval(timer);
    for (const input of INPUT) window.removeEventListener(input, onInput, { capture: true });
    document.removeEventListener('visibilitychange', check);
  };
}
