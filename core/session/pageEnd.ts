let isOver = false;

/**
 * To be called before the page is loaded again for another person or company: what still waits in it is not sent in their
 * name, and doesn't hold the window.
 */
export function endPage(): void {
  isOver = true;
}

export const hasPageEnded = () => isOver;

// The browser may keep the page as it is, for a step back.
window.addEventListener('pagehide', () => (isOver = false));
// It comes before all that would hold the window: browsers call these listeners in the order in which they were added.
window.addEventListener('beforeunload', (event) => {
  if (isOver) event.stopImmediatePropagation();
});
