/** Pixels: further from a list nothing is dropped on it. */
const NEAR = 65;

/** Whether somebody who lets go of an entry there means a place in the list. */
export const isNear = (
  { x, y }: { readonly x: number; readonly y: number },
  rows: Iterable<Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>>,
) =>
  [...rows].some(
    ({ left, right, top, bottom }) => x > left - NEAR && x < right + NEAR && y > top - NEAR && y < bottom + NEAR,
  );
