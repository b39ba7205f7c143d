/**
 * For a bar that comes in above rows, grows and goes again. On the screen the rows stay where they are: the next click finds
 * the one it is meant for. Returns what to call before the bar goes.
 */
export function keepPlaceBelow(bar: HTMLElement): () => void {
  bar.parentElement!.style.overflowAnchor = 'none'; // the browser would do the same, but only far from the top
  let height = 0;
  const follow = (now: number) => {
    window.scrollBy({ top: now - height, behavior: 'instant' });
    height = now;
  };
  const observer = new ResizeObserver(() => follow(heightAboveRows(bar)));
  observer.observe(bar);
  follow(heightAboveRows(bar));
  return () => {
    observer.disconnect();
    follow(0);
  };
}

/** With the gap to the rows; none where the bar stands below them, as on phones. */
function heightAboveRows({ parentElement, previousElementSibling: above, nextElementSibling: rows }: HTMLElement) {
  if (!(above instanceof HTMLElement && rows instanceof HTMLElement)) return 0;
  const gap = Number.parseFloat(getComputedStyle(parentElement!).rowGap) || 0;
  return rows.offsetTop - above.offsetTop - above.offsetHeight - gap;
}
