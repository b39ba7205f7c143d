import type { MouseEvent } from 'react';

/** For a button that goes with what it offers: the keys still reach the dialog around it. */
export function passingFocus(work: () => void) {
  return ({ currentTarget }: MouseEvent<HTMLElement>) => {
    currentTarget.closest<HTMLElement>('[role="dialog"]')?.focus({ preventScroll: true });
    work();
  };
}
