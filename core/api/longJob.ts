/** For `signal`: the limit of what keeps the server busy for minutes, such as an import from another program. */
export function longJob(): AbortSignal {
  return AbortSignal.timeout(5 * 60_000);
}
