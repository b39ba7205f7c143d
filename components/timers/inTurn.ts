import type { Timer } from '#core/records/timer.ts';

const last = new Map<Timer['id'], Promise<unknown>>();

/** Sends a request for a timer when those sent before it have been answered. */
export async function inTurn<Answer>(id: Timer['id'], send: () => Promise<Answer>): Promise<Answer> {
  const answer = Promise.resolve(last.get(id)).then(send, send);
  last.set(id, answer);
  try {
    return await answer;
  } finally {
    if (last.get(id) === answer) last.delete(id);
  }
}
