import type { Id } from './sameId.ts';

/** Gives a function that does something for an id unless it is at that already: a second press does nothing. */
export function oncePerId() {
  const running = new Set<Id>();
  return async <Result>(id: Id, run: () => Promise<Result>): Promise<Result | undefined> => {
    if (running.has(id)) return undefined;
    running.add(id);
    try {
      return await run();
    } finally {
      running.delete(id);
    }
  };
}
