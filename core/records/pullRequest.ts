import { amount, maybe, record } from './record.ts';

/** How many there are of each kind; a code host need not tell them all. */
interface Reviews {
  readonly approved?: number | null;
  readonly changes_requested?: number | null;
  readonly commented?: number | null;
}

interface Checks {
  readonly total?: number | null;
  readonly success?: number | null;
  readonly failure?: number | null;
  readonly pending?: number | null;
}

/** A pull request as its code host tells of it. */
export interface PullRequest {
  /** Such as "open" or "closed". */
  readonly state?: string | null;
  readonly merged?: boolean;
  /** Such as "clean", "blocked", "dirty" or "behind". */
  readonly mergeable_state?: string | null;
  readonly draft?: boolean;
  readonly reviews?: Reviews | null;
  readonly checks?: Checks | null;
}

export const pullRequest = record<PullRequest>({
  reviews: maybe(
    record<Reviews>({ approved: maybe(amount), changes_requested: maybe(amount), commented: maybe(amount) }),
  ),
  checks: maybe(
    record<Checks>({
      total: maybe(amount),
      success: maybe(amount),
      failure: maybe(amount),
      pending: maybe(amount),
    }),
  ),
});
