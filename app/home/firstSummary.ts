import { getOwnerSummary } from '#core/services/home.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { isOwner } from '#core/session/role.ts';
import { readSession } from '#core/session/session.ts';

type Answer = Awaited<ReturnType<typeof getOwnerSummary>>;

/** Drawing the page twice takes longer than a quick answer. */
const WORTH_WAITING_MS = 150;

let answer: Answer | undefined;
let isTooLate = false;
registerPersonalState(() => void (answer = undefined));

/** The request leaves before React itself has started, so that its answer can be part of the first picture. */
export const firstSummary =
  location.pathname === '/home' && isOwner(readSession())
    ? Promise.race([
        getOwnerSummary().then((arrived) => void (answer = isTooLate ? undefined : arrived)),
        new Promise((resolve) => setTimeout(resolve, WORTH_WAITING_MS)).then(() => void (isTooLate = true)),
      ])
    : undefined;

/** Hands the answer over, once, if it has come already. */
export function takeFirstSummary(): Answer | undefined {
  const taken = answer;
  answer = undefined;
  return taken;
}
