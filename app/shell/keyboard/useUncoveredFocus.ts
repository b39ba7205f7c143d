import { useEffect } from 'react';

/** Pixels between the bar and what has the focus, for its ring. */
const GAP = 8;

/**
 * Bars that stay in view lie over the page, and browsers take what is below them for visible. Whoever goes on by Tab sees
 * where they are.
 */
export function useUncoveredFocus(): void {
  useEffect(() => {
    const follow = ({ key }: KeyboardEvent) =>
      key === 'Tab' && requestAnimationFrame(() => document.activeElement && uncover(document.activeElement));
    window.addEventListener('keydown', follow);
    return () => window.removeEventListener('keydown', follow);
  }, []);
}

/** There may be a second bar beside the first. */
function uncover(focused: Element, bars = 2): void {
  const { left, right, top, bottom, height } = focused.getBoundingClientRect();
  const half = window.innerHeight / 2;
  const middle = (left + right) / 2;
  const bar = barOver(focused, middle, top + 1) ?? barOver(focused, middle, bottom - 1);
  if (!bar) return;
  const place = bar.getBoundingClientRect();
  if (Math.max(height, place.height) > half) return;
  const scroller = scrollerOf(focused, bar);
  const { scrollTop } = scroller;
  const distance = place.top < half ? top - GAP - place.bottom : bottom + GAP - place.top;
  scroller.scrollBy({ top: distance, behavior: 'instant' });
  if (focused.getBoundingClientRect().top === top) {
    // It stays in view itself, such as a button of the header below a message.
    scroller.scrollTo({ top: scrollTop, behavior: 'instant' });
  } else if (bars > 1) uncover(focused, bars - 1);
}

/** What stays in view and hides this point of the focused element. */
function barOver(focused: Element, x: number, y: number): Element | undefined {
  let inner = document.elementFromPoint(x, y);
  for (let element = inner; element && !element.contains(focused); element = element.parentElement) {
    if (focused.contains(element)) return;
    const { position, top, bottom, pointerEvents } = getComputedStyle(element);
    const isColumn = top === 'auto' && bottom === 'auto'; // beside which the rest of a wide table moves
    if (position === 'fixed' || (position === 'sticky' && !isColumn)) {
      return pointerEvents === 'none' ? inner! : element; // what lets clicks through only holds a button in its place
    }
    inner = element;
  }
}

/** The box in which one moves below the other: that of a dialog, or the page. */
function scrollerOf(focused: Element, bar: Element): Element {
  for (let box = focused.parentElement; box; box = box.parentElement) {
    if (box.contains(bar) && /auto|scroll/.test(getComputedStyle(box).overflowY)) return box;
  }
  return document.documentElement;
}
