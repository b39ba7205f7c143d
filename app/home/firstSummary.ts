import { getOwnerSummary } from '#core/services/home.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { isOwner } from '#core/session/role.ts';
import { readSession } from '#core/session/session.ts';

type Answer = Awaited<ReturnType<typeof getOwnerSummary>>;

/** Drawing the page twice takes longer than a quick answer. */
const WORTH_WAITING_MS = 100;

/** Takes over what `prefetch.js` has asked for. */
let request = location.pathname === '/home' && isOwner(readSession()) ? getOwnerSummary() : undefined;
let answer: Answer | undefined;

/** Resolves when the answer can be part of the first picture, or would come too late for it. */
export const firstSummary =
  request &&
  Promise.race([
    request.then((arrived) => void (request && (answer = arrived))),
    new Promise((resolve) => setTimeout(resolve, WORTH_WAITING_MS)),
  ]);

/** The summary that the page begins with, if it is here already. Whoever has drawn it forgets it here. */
export const readFirstSummary = () => (answer?.success ? answer : undefined);
export const forgetFirstSummary = () => void (request = answer = undefined);
registerPersonalState(forgetFirstSummary);

/** Asks for the summary. Who is the first to do so gets what was asked for at the start. */
export function askForSummary(signal: AbortSignal): Promise<Answer> {
  const first = request;
  forgetFirstSummary();
  return first ?? getOwnerSummary(signal);
}
