const MOST = 25;

/** The tasks that a search has found: those with most of its words first, then the very title and those that begin with it. */
export function orderTasks<Found extends { readonly title: string }>(
  tasks: readonly Found[],
  query: string,
): readonly Found[] {
  const sought = query.trim().toLowerCase();
  const words = sought.split(/\s+/);
  const rank = ({ title }: Found) => {
    const name = title.toLowerCase();
    const missing = words.filter((word) => !name.includes(word)).length;
    return missing * 3 + (name === sought ? 0 : name.startsWith(sought) ? 1 : 2);
  };
  return sought ? tasks.toSorted((a, b) => rank(a) - rank(b)).slice(0, MOST) : tasks;
}
