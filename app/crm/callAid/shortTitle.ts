const LONGEST = 60;

/** A title in one line of at most 60 characters. */
export function shortTitle(title: string): string {
  const line = title.replace(/\s+/g, ' ').trim();
  return line.length > LONGEST ? `${line.slice(0, LONGEST - 2)}…` : line;
}
