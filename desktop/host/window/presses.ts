import type { Page } from '../platform.ts';

/** Milliseconds in which a page may do what the person has pressed for, as in browsers. */
const LASTS = 5000;

const PRESSES = ['mouseDown', 'keyDown', 'rawKeyDown', 'gestureTap'];

/** When the person pressed something in each page last. */
const pressedAt = new WeakMap<object, number>();

export function notePress(page: object): void {
  pressedAt.set(page, performance.now());
}

/** Notes what is pressed in a page from now on, by mouse, finger or key. Scripts can't pretend it. */
export function followPresses(page: Page): void {
  const note = (_event: unknown, { type }: { readonly type: string }) => {
    if (PRESSES.includes(type)) notePress(page);
  };
  page.on('input-event', note);
  // These tell of frames within the page as well, but of no touch.
  page.on('before-mouse-event', note);
  page.on('before-input-event', note);
}

/** Whether a page may open something now. Each press opens one thing. */
export function takePress(page: object): boolean {
  const isFresh = performance.now() - (pressedAt.get(page) ?? -Infinity) < LASTS;
  pressedAt.delete(page);
  return isFresh;
}
