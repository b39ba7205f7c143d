export type SetupCardKey =
  | 'watch-tour'
  | 'import-projects'
  | 'job-board'
  | 'quickbooks'
  | 'invite-teammates'
  | 'vault'
  | 'notifications'
  | 'theme';

/** One optional step of a person's set-up; "auto_done" are those that the server found done. */
export interface SetupCard {
  readonly key: SetupCardKey;
  readonly status: 'pending' | 'new' | 'done' | 'auto_done' | 'skipped';
}
