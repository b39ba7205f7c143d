const longJobs = new WeakSet<AbortSignal>();

/** For `signal`: the limit of what keeps the server busy for minutes, such as an import from another program. */
export function longJob(): AbortSignal {
  const limit = AbortSignal.timeout(5 * 60_000);
  longJobs.add(limit);
  return limit;
}

/** Whether a signal is such a limit, which takes the place of the usual one. */
export function isLongJob(signal: AbortSignal | null | undefined): boolean {
  return Boolean(signal && longJobs.has(signal));
}
