import { getOwnerSummary } from '#core/services/home.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { isOwner } from '#core/session/role.ts';
import { readSession } from '#core/session/session.ts';
import { waitBriefly } from '#ui/loading/waitBriefly.ts';

type Answer = Awaited<ReturnType<typeof getOwnerSummary>>;

/** Takes over what `prefetch.js` has asked for. */
let request = location.pathname === '/home' && isOwner(readSession()) ? getOwnerSummary() : undefined;
let answer: Answer | undefined;

export const firstSummary = request && waitBriefly(request.then((arrived) => void (request && (answer = arrived))));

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
