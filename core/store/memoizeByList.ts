/**
 * An index, a grouping or a count that many rows need: computed once for each list, whoever asks.
 * `const byTask = memoizeByList((timers: readonly Timer[]) => new Map(timers.map((timer) => [timer.task_id, timer])));`
 */
export function memoizeByList<Row, Result>(
  compute: (list: readonly Row[]) => Result,
): (list: readonly Row[]) => Result {
  const results = new WeakMap<readonly Row[], { readonly result: Result }>();
  return (list) => {
    const known = results.get(list) ?? { result: compute(list) };
    results.set(list, known);
    return known.result;
  };
}
