let isOver = false;

/** To be called before the page is loaded again for another person: what still waits in it is not sent in their name. */
export function endPage(): void {
  isOver = true;
}

export const hasPageEnded = () => isOver;

// The browser may keep the page as it is, for a step back.
window.addEventListener('pagehide', () => (isOver = false));
