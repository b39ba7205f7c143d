/** Milliseconds: drawing a page twice takes longer than a quick answer. */
const WORTH_WAITING = 100;

/** Resolves when an answer can be part of a page's first picture, or would come too late for it. */
export function waitBriefly(answer: Promise<unknown>): Promise<void> {
  return Promise.race([answer.then(() => undefined), new Promise<void>((end) => setTimeout(end, WORTH_WAITING))]);
}
