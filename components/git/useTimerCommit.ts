import type { Timer } from '#core/records/timer.ts';

/** A task as the git steps need it. */
export interface GitTask {
  readonly id: string;
  readonly title: string | null;
  readonly project_id: string | null;
}

export interface ChangesQuestion {
  /** Gets the commit's message into its notes. */
  readonly timer?: Timer;
  /** The task's own branch. */
  readonly branch?: string;
  /** In place of the usual words. */
  readonly texts?: { readonly title: string; readonly description: string };
  /**
   * What is to follow: the end of a timer, that of one whose work was surely done on the task's branch, or another branch
   * in the place of the current one.
   */
  readonly before?: 'stop' | 'stop on branch' | 'checkout';
}

/** What becomes of the changed files of a task's project, on machines that know its repositories. */
export function useTimerCommit() {
  return UNTOUCHED;
}

const UNTOUCHED = {
  /** Commits, stashes or leaves changed files, as the person has set or decides now. False: nothing may follow. */
  async checkAndPrepareStop(_task: GitTask, _question: ChangesQuestion = {}): Promise<boolean> {
    return true;
  },
  /** Lets the person commit what a running timer's project has changed so far. */
  async saveProgress(_timer: Timer): Promise<void> {},
};
