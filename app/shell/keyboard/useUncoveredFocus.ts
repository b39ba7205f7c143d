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
  if (!bar || Math.max(height, bar.height) > half) return;
  const distance = bar.top < half ? top - GAP - bar.bottom : bottom + GAP - bar.top;
  window.scrollBy({ top: distance, behavior: 'instant' });
  if (bars > 1) uncover(focused, bars - 1);
}

/** The place of what stays in view and hides this point of the focused element. */
function barOver(focused: Element, x: number, y: number): DOMRect | undefined {
  let inner = document.elementFromPoint(x, y);
  for (let element = inner; element && !element.contains(focused); element = element.parentElement) {
    if (focused.contains(element)) return;
    const { position, pointerEvents } = getComputedStyle(element);
    if (position === 'sticky' || position === 'fixed') {
      // What lets clicks through only holds a button in its place.
      return (pointerEvents === 'none' ? inner! : element).getBoundingClientRect();
    }
    inner = element;
  }
}
