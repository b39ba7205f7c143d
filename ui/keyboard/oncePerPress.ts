import type { MouseEvent } from 'react';
import { dropHeldEnter } from './dropHeldEnter.ts';

/** For a button that turns into another one, or makes room for it: a double click or a held Enter must not press that, too. */
export const oncePerPress = (press: () => void) => ({
  onKeyDown: dropHeldEnter,
  onClick: ({ detail }: MouseEvent) => void (detail > 1 || press()),
});
