/** The hours at the top of a chart that the highest bar fits in. Half of them, for the line in the middle, is whole too. */
export function chartTop(mostHours: number): number {
  const half = Math.max(Math.ceil(mostHours / 2), 1);
  return 2 * (half > 5 ? 5 * Math.ceil(half / 5) : half);
}
