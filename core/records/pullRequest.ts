/** A pull request as its code host tells of it. */
export interface PullRequestState {
  /** Such as "open" or "closed". */
  readonly state: string;
  readonly merged: boolean;
  /** Such as "clean", "blocked", "dirty" or "behind". */
  readonly mergeable_state: string;
  readonly draft: boolean;
  readonly reviews: { readonly approved: number; readonly changes_requested: number; readonly commented: number };
  readonly checks: {
    readonly total: number;
    readonly success: number;
    readonly failure: number;
    readonly pending: number;
  };
}
