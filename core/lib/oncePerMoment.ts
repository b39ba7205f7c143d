/**
 * Gives a function whose calls of one moment share a run: several views bring the same up to date when their window gets
 * the focus. Later calls run anew, also while an earlier one is under way.
 */
export function oncePerMoment<Key extends object, Result>(
  run: (key: Key) => Promise<Result>,
): (key: Key) => Promise<Result> {
  const begun = new WeakMap<Key, Promise<Result>>();
  return (key) => {
    const known = begun.get(key);
    if (known) return known;
    const end = () => void begun.delete(key);
    const started = run(key).finally(end);
    begun.set(key, started);
    setTimeout(end);
    return started;
  };
}
