/** A title for lists, where a million letters would stop the page at each load. The task itself shows it whole. */
export function listedTitle(title: string, longest = 1000): string {
  return title.length > longest ? `${title.slice(0, longest).replace(/[\uD800-\uDBFF]$/, '')}…` : title;
}
