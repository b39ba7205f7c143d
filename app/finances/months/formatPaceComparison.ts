/** Percent by which a month may differ from another and still count as even with it. */
const EVEN = 5;

/** "↑ 12% vs April 2026". `name` says which month had nothing to compare with. */
export function formatPaceComparison(percent: number | null | undefined, label: string, name: string): string {
  if (percent === null || percent === undefined) return `(no comparison — ${name} had no revenue)`;
  const arrow = percent > EVEN ? '↑' : percent < -EVEN ? '↓' : '→';
  return `${arrow} ${Math.abs(percent)}% vs ${label}`;
}
