const underWay = new Set<Promise<unknown>>();

/** Who closes the window or loads it anew before something is saved is asked by the browser. */
export async function holdWindowFor<Result>(saving: Promise<Result>): Promise<Result> {
  const hold = (event: Event) => event.preventDefault(); // one for each, so that none ends the hold of another
  window.addEventListener('beforeunload', hold);
  underWay.add(saving);
  try {
    return await saving;
  } finally {
    underWay.delete(saving);
    window.removeEventListener('beforeunload', hold);
  }
}

/** Resolves when all that is being saved now has its answer, and after so many milliseconds at the latest. */
export async function whenSaved(ms: number): Promise<void> {
  await Promise.race([Promise.allSettled(underWay), new Promise((resolve) => setTimeout(resolve, ms))]);
}
