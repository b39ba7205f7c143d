import type { MouseEvent } from 'react';
import { dropHeldEnter } from './dropHeldEnter.ts';

const DOUBLE_TAP_MS = 400;
/** Pixels; the next row's button is further away. */
const DOUBLE_TAP_REACH = 30;

let lastTap = { time: -Infinity, x: 0, y: 0 };

/** A finger's second tap counts as a first click. */
function isSecondPress({ detail, timeStamp: time, clientX: x, clientY: y, nativeEvent }: MouseEvent): boolean {
  if (!('pointerType' in nativeEvent) || nativeEvent.pointerType !== 'touch') return detail > 1;
  const isSecond = time - lastTap.time < DOUBLE_TAP_MS && Math.hypot(x - lastTap.x, y - lastTap.y) < DOUBLE_TAP_REACH;
  lastTap = { time, x, y };
  return isSecond;
}

/** For a button that turns into another one, or makes room for it: a double press or a held Enter must not press that, too. */
export const oncePerPress = (press: () => void) => ({
  onKeyDown: dropHeldEnter,
  onClick: (event: MouseEvent) => void (isSecondPress(event) || press()),
});
