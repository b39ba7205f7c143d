/** Runs something for each item, a few at once: a browser has only so many connections, and others need one too. */
export async function withFewAtOnce<Item>(
  items: readonly Item[],
  run: (item: Item) => Promise<unknown>,
  limit = 4,
): Promise<void> {
  const waiting = items.values(); // shared, so that each item is taken once
  const work = async () => {
    for (const item of waiting) await run(item);
  };
  await Promise.all(Array.from({ length: limit }, work));
}
