const last = new Map<string, Promise<unknown>>();

/** Begins something when all that was begun before it under the same key has ended, well or not. */
export async function inTurn<Result>(key: string, begin: () => Promise<Result>): Promise<Result> {
  const result = Promise.resolve(last.get(key)).then(begin, begin);
  last.set(key, result);
  try {
    return await result;
  } finally {
    if (last.get(key) === result) last.delete(key);
  }
}
