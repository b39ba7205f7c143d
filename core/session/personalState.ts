const clearers = new Set<() => void>();

/**
 * A module that keeps something of the signed-in person (a cache, a request under way) registers here, once, how to
 * forget it. Runs on every sign-in and sign-out, in whichever tab it happened. Returns the function that takes it back.
 */
export function registerPersonalState(clear: () => void): () => void {
  clearers.add(clear);
  return () => void clearers.delete(clear);
}

/** Forgets all that this page keeps of the former person. */
export function clearPersonalState(): void {
  for (const clear of clearers) {
    try {
      clear();
    } catch (error) {
      console.warn('[Session] Something of the former person could not be cleared:', error);
    }
  }
}
