import type { MouseEvent } from 'react';
import { dropHeldEnter } from './dropHeldEnter.ts';

const DOUBLE_TAP_MS = 400;

let lastTap = -Infinity;

/** A finger's second tap counts as a first click. */
function isSecondPress({ detail, timeStamp, nativeEvent }: MouseEvent): boolean {
  if (!('pointerType' in nativeEvent) || nativeEvent.pointerType !== 'touch') return detail > 1;
  const isSecond = timeStamp - lastTap < DOUBLE_TAP_MS;
  lastTap = timeStamp;
  return isSecond;
}

/** For a button that turns into another one, or makes room for it: a double press or a held Enter must not press that, too. */
export const oncePerPress = (press: () => void) => ({
  onKeyDown: dropHeldEnter,
  onClick: (event: MouseEvent) => void (isSecondPress(event) || press()),
});
