/** Entries of the tab-scoped storage that tell something of the tab, not of the person in it. */
const OF_THE_TAB = ['tlm:openOverlays', '__tlm_err_'];

const clearers = new Set<() => void>();

/**
 * A module that keeps something of the signed-in person (a cache, a request under way) registers here, once, how to
 * forget it. Runs on every sign-in and sign-out, in whichever tab it happened. Returns the function that takes it back.
 */
export function registerPersonalState(clear: () => void): () => void {
  clearers.add(clear);
  return () => void clearers.delete(clear);
}

/** Forgets all that this page and tab keep of the former person. */
export function clearPersonalState(): void {
  for (const clear of clearers) {
    try {
      clear();
    } catch (error) {
      console.warn('[Session] Something of the former person could not be cleared:', error);
    }
  }
  clearTabStorage();
}

/** Forgets what the tab-scoped storage keeps of the person's work, such as the filters of reports. */
export function clearTabStorage(): void {
  try {
    for (const key of Object.keys(sessionStorage)) {
      if (!OF_THE_TAB.some((start) => key.startsWith(start))) sessionStorage.removeItem(key);
    }
  } catch {
    // No tab-scoped storage, so nothing to forget.
  }
}
