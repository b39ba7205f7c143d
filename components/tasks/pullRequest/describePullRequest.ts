/*
 * Turns the raw state of a pull request into a short label with icon and tone, into lines of
 * detail, and into the decision whether it can be merged. The functions are pure and take any
 * field as possibly absent. Label and decision are worked out separately: "ready" needs an
 * approval and a passed check, while merging needs neither.
 */
import { CircleAlert, CircleCheck, CircleX, Clock, GitMerge, type LucideIcon, X } from 'lucide-react';
import type { PullRequest } from '#core/records/pullRequest.ts';

interface Summary {
  readonly text: string;
  readonly Icon: LucideIcon;
  readonly tone: 'merged' | 'quiet' | 'failing' | 'running' | 'stuck' | 'ready';
}

/** What matters most about a pull request, in a word or two. */
export function describePullRequest({ state, merged, mergeable_state, draft, reviews, checks }: PullRequest): Summary {
  const failing = checks?.failure ?? 0;
  const wantsChanges = (reviews?.changes_requested ?? 0) > 0;
  // The order of these cases is the order of importance, and the first match wins. Merged goes
  // before closed, since a merged pull request can have the state "closed" too.
  if (merged) return { tone: 'merged', Icon: GitMerge, text: 'merged' };
  if (state === 'closed') return { tone: 'quiet', Icon: X, text: 'closed' };
  if (failing > 0) {
    return { tone: 'failing', Icon: CircleX, text: failing === 1 ? '1 check failing' : `${failing} checks failing` };
  }
  // Comes after failing checks and before pending ones: a draft with 1 pending check reads
  // "draft", with 1 failing check "1 check failing".
  if (draft) return { tone: 'running', Icon: Clock, text: 'draft' };
  if ((checks?.pending ?? 0) > 0) return { tone: 'running', Icon: Clock, text: 'checks running' };
  if (wantsChanges) return { tone: 'stuck', Icon: CircleAlert, text: 'changes requested' };
  if (isStuck(mergeable_state)) return { tone: 'stuck', Icon: CircleAlert, text: mergeable_state };
  if ((checks?.success ?? 0) > 0 && (reviews?.approved ?? 0) > 0) {
    return { tone: 'ready', Icon: CircleCheck, text: 'ready' };
  }
  // What is left is open without a known obstacle, but lacks an approval or a passed check.
  return { tone: 'quiet', Icon: Clock, text: 'open' };
}

/** All that is known of it, a fact on each line. */
export function pullRequestDetails({ state, merged, mergeable_state, draft, reviews, checks }: PullRequest): string {
  const { approved, changes_requested, commented } = reviews ?? {};
  const reviewed = (approved ?? 0) + (changes_requested ?? 0) + (commented ?? 0);
  // Facts that are unknown, or whose counts add up to 0, become falsy and are filtered out, so
  // they leave no blank line.
  return [
    state && `state: ${merged ? 'merged' : state}${draft ? ' (draft)' : ''}`,
    mergeable_state && `mergeable: ${mergeable_state}`,
    (checks?.total ?? 0) > 0 &&
      `checks: ${checks?.success ?? 0} pass / ${checks?.failure ?? 0} fail / ${checks?.pending ?? 0} pending`,
    reviewed > 0 && `reviews: ${approved ?? 0}✅ / ${changes_requested ?? 0}🔄 / ${commented ?? 0}💬`,
  ]
    .filter(Boolean)
    .join('\n');
}

/** Whether nothing is left but to merge it. What the code host does not tell may stand in the way. */
export function canBeMerged({ state, merged, mergeable_state, draft, reviews, checks }: PullRequest): boolean {
  // Missing reviews or an unknown mergeable state don't prevent a merge, but missing checks do:
  // undefined is not 0. The failure test also ensures that checks exists before pending is read.
  return (
    state === 'open' &&
    !merged &&
    !draft &&
    checks?.failure === 0 &&
    checks.pending === 0 &&
    !((reviews?.changes_requested ?? 0) > 0) &&
    !isStuck(mergeable_state)
  );
}

/**
 * Other states count as no obstacle, and so does an absent one.
 */
const isStuck = (mergeable: PullRequest['mergeable_state']) => mergeable === 'blocked' || mergeable === 'dirty';
