const last = new Map<string, Promise<unknown>>();

/** Sends a request, or asks the person something, when what was begun before it under the same key has been answered. */
export async function inTurn<Answer>(key: string, send: () => Promise<Answer>): Promise<Answer> {
  const answer = Promise.resolve(last.get(key)).then(send, send);
  last.set(key, answer);
  try {
    return await answer;
  } finally {
    if (last.get(key) === answer) last.delete(key);
  }
}
