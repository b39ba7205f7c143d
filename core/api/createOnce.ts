import { parseRecord } from '../lib/parseRecord.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '../records/result.ts';
import { isUnanswered } from './isUnanswered.ts';

/** Whether something was created. "unknown": there was no answer, so the server may have it all the same. */
export type Creation<Made extends object> =
  | { readonly outcome: 'done'; readonly answer: ServiceSuccess<Made> }
  | { readonly outcome: 'refused' | 'unknown'; readonly answer: ServiceFailure };

/** Holds what was sent and not answered yet. */
export interface Unanswered<Sent> {
  readonly now: () => Sent | undefined;
  readonly set: (sent: Sent | undefined) => void;
}

/**
 * Gives a function that creates something once, however often somebody has to try: after a try without an answer, the
 * next one first looks for what that has created. Each form needs its own, since what it sends next is the same thing.
 *
 * `find` gets what the unanswered try has sent, and what is wanted by now: people correct a form before they try again.
 * It resolves to the answer that `send` would have had, to nothing when the server has no such record, or to a failure.
 *
 * A form that outlives its page keeps `unanswered` with what was typed: a page may end before the answer is there.
 */
export function createOnce<Sent, Made extends object>(
  send: (sent: Sent) => Promise<ServiceResult<Made>>,
  find: (unanswered: Sent, wanted: Sent) => Promise<ServiceResult<Made> | undefined>,
  unanswered: Unanswered<Sent> = inThisPage(),
): (sent: Sent) => Promise<Creation<Made>> {
  return async (sent) => {
    const before = unanswered.now();
    const found = before && (await find(before, sent));
    if (found) {
      if (found.success) unanswered.set(undefined);
      return creationOf(found);
    }
    unanswered.set(sent);
    const creation = creationOf(await send(sent));
    if (creation.outcome !== 'unknown') unanswered.set(undefined);
    return creation;
  };
}

/** Keeps an unanswered try as text, which outlives the page. */
export const keptAsText = <Sent extends object>({ now, set }: Unanswered<string>): Unanswered<Sent> => ({
  now: () => parseRecord<Sent>(now() ?? '') as Sent | undefined,
  set: (sent) => set(sent && JSON.stringify(sent)),
});

/** Keeps an unanswered try in memory alone, so that a reload forgets it. `kept` is an earlier one to begin with. */
export function inThisPage<Sent>(kept?: Sent): Unanswered<Sent> {
  return { now: () => kept, set: (sent) => void (kept = sent) };
}

/** Keeps an unanswered try with what was typed, and in this page as well: somebody may discard the draft, and go on. */
export const keptInBoth = <Sent>(draft: Unanswered<Sent>, page: Unanswered<Sent>): Unanswered<Sent> => ({
  now: () => draft.now() ?? page.now(),
  set(sent) {
    draft.set(sent);
    page.set(sent);
  },
});

function creationOf<Made extends object>(answer: ServiceResult<Made>): Creation<Made> {
  if (answer.success) return { outcome: 'done', answer };
  return { outcome: isUnanswered(answer) ? 'unknown' : 'refused', answer };
}
