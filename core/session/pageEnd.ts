let loadNext: (() => void) | undefined;

/**
 * Loads the page again, by `load`, for another person or company: what still waits in it is not sent in their name, and
 * doesn't hold the window.
 */
export function endPage(load: () => void): void {
  loadNext = load;
  load();
}

export const hasPageEnded = () => loadNext !== undefined;

// Whoever stops the loading is left with a page that saves nothing: it goes on as soon as they do something there.
globalThis.navigation?.addEventListener('navigateerror', () => {
  for (const sign of ['pointerdown', 'keydown']) window.addEventListener(sign, () => loadNext?.(), { once: true });
});
// The browser may keep the page as it is, for a step back.
window.addEventListener('pagehide', () => (loadNext = undefined));
// It comes before all that would hold the window: browsers call these listeners in the order in which they were added.
window.addEventListener('beforeunload', (event) => {
  if (hasPageEnded()) event.stopImmediatePropagation();
});
