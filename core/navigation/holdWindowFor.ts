/** Who closes the window or loads it anew before something is saved is asked by the browser. */
export async function holdWindowFor<Result>(saving: Promise<Result>): Promise<Result> {
  const hold = (event: Event) => event.preventDefault(); // one for each, so that none ends the hold of another
  window.addEventListener('beforeunload', hold);
  try {
    return await saving;
  } finally {
    window.removeEventListener('beforeunload', hold);
  }
}
