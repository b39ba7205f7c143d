const last = new Map<number | string, Promise<unknown>>();

/** Sends a request for a timer, or asks something else, when those sent before it under the same key have been answered. */
export async function inTurn<Answer>(key: number | string, send: () => Promise<Answer>): Promise<Answer> {
  const answer = Promise.resolve(last.get(key)).then(send, send);
  last.set(key, answer);
  try {
    return await answer;
  } finally {
    if (last.get(key) === answer) last.delete(key);
  }
}
