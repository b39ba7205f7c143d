const LONGEST = 1000;

/** A title for lists, where a million letters would stop the page at each load. The task itself shows it whole. */
export function listedTitle(title: string): string {
  return title.length > LONGEST ? `${title.slice(0, LONGEST).replace(/[\uD800-\uDBFF]$/, '')}…` : title;
}
