const unaskedFor = new WeakSet<AbortSignal>();

/** For `signal`: a request that the page sends by itself. Nobody is told when the server refuses it. */
export function unasked(): AbortSignal {
  const { signal } = new AbortController();
  unaskedFor.add(signal);
  return signal;
}

export function isUnasked(signal: AbortSignal | undefined): boolean {
  return signal !== undefined && unaskedFor.has(signal);
}
