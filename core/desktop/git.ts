/** A repository of a project, as this machine knows it. */
export interface RepositoryEntry {
  readonly name: string;
  /** Below the home folder after "~/", absolute, or below the base folder. */
  readonly path: string;
  /** New task branches start from it; without it the host finds the usual one. */
  readonly baseBranch?: string;
  readonly remote?: string;
  /** Whether the settings show its branch and remote. */
  readonly showDetails?: boolean;
}

export interface ProjectGitConfig {
  readonly repos: readonly RepositoryEntry[];
  readonly baseBranch?: string;
  readonly remote?: string;
}

/** What becomes of changed files when a timer stops. */
export type TimerStopBehavior = 'prompt' | 'auto-commit' | 'leave-as-is';

/** How one repository fared. */
export interface RepositoryResult {
  readonly repo: string;
  readonly success: boolean;
  /** For the person. */
  readonly message: string;
  /** Why it failed, in short. */
  readonly error?: string;
}

export interface CheckoutResult extends RepositoryResult {
  /** The branch that is now current. */
  readonly branch?: string;
  /** What else the person should know of a success, a sentence each. */
  readonly notes?: readonly string[];
}

export interface CommitResult extends RepositoryResult {
  /** What was committed; nothing when there was nothing to commit. */
  readonly commit?: { readonly branch: string; readonly fileCount: number };
  /** New files that stayed as they are, because they hold secrets by their name. */
  readonly secrets?: readonly string[];
}

export interface PullRequestResult extends RepositoryResult {
  /** The pull request, or the page where it can be opened. */
  readonly prUrl?: string;
  /** Whether the remote has got commits by this, also when the rest has failed. */
  readonly hasPushed?: boolean;
  /** Whether the pull request is a new one. */
  readonly hasOpened?: boolean;
  /** Whether the branch is the one that others begin at: there is no pull request for it. */
  readonly isBase?: boolean;
  /** Why it failed and what helps, in plainer words than those of `message`. */
  readonly reason?: string;
  /** It failed for want of a connection: later it may work. */
  readonly isOffline?: boolean;
}

/** A repository that has a branch, and a remote to push it to. */
export interface PublishTarget {
  readonly repo: string;
  /** Where pull requests can be asked for; none for a remote that we don't know. */
  readonly service?: 'bitbucket' | 'github';
  /** Whether the branch adds something to the one that it began at. */
  readonly hasCommits: boolean;
  /** Whether it is the one that others begin at. */
  readonly isBase?: boolean;
}

export interface ChangedFile {
  /** Below the repository's folder; the new one of a renamed file. */
  readonly path: string;
  /** One letter as git has it; "?" for a file that git does not know. */
  readonly status: string;
  /** Whether it outlasts a forced checkout of the branch that was asked about. */
  readonly isSpared?: boolean;
}

export interface RepositoryChanges {
  readonly name: string;
  readonly path: string;
  readonly hasChanges: boolean;
  readonly fileCount: number;
  readonly files: readonly ChangedFile[];
}

/** A repository whose changes nobody can tell, and why. */
export interface UnreadRepository {
  readonly name: string;
  readonly message: string;
}

/** A changed file of a repository, by the repository's name. */
export interface FileOfRepository {
  readonly repo: string;
  readonly path: string;
}
