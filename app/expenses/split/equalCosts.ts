/** Shares out dollars in whole cents. The last gets what is left over, unless that is nothing: then the first get more. */
export function equalCosts(whole: number, count: number): string[] {
  const cents = Math.round(whole * 100);
  const share = Math.round(cents / count);
  const last = cents - share * (count - 1);
  const costs = Array.from({ length: count }, (_, at) => {
    if (last > 0) return at === count - 1 ? last : share;
    return Math.floor(cents / count) + (at < cents % count ? 1 : 0);
  });
  return costs.map((cost) => (cost / 100).toFixed(2));
}
