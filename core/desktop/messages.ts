import type { RoomId } from '../records/chat.ts';
import type { AgentCommits, AgentStart, AgentStatus } from './agent.ts';
import type {
  CheckoutResult,
  CommitResult,
  FileOfRepository,
  ProjectGitConfig,
  PublishTarget,
  PullRequestResult,
  RepositoryChanges,
  TimerStopBehavior,
  UnreadRepository,
} from './git.ts';

/** What a click on a native notification hands back. */
export interface NoticeTarget {
  readonly type?: string;
  /** An address within the app. */
  readonly link?: string;
  readonly taskId?: string;
  readonly projectId?: string;
  readonly chatId?: string | number;
  /** Of a task or project: the chat room that it is about. */
  readonly room?: RoomId | undefined;
}

/** What the program's updater last told of itself. */
export type UpdateStatus =
  | { readonly event: 'checking' }
  | { readonly event: 'update-available'; readonly version: string; readonly releaseDate?: string }
  | { readonly event: 'update-not-available' | 'update-downloaded'; readonly version: string }
  | {
      readonly event: 'download-progress';
      /** 0 to 100, with decimals. */
      readonly percent?: number;
      readonly bytesPerSecond?: number;
      /** Bytes, as is `total`. */
      readonly transferred?: number;
      readonly total?: number;
    }
  /** No more of the download arrived, and it was given up. */
  | { readonly event: 'stalled'; readonly percent?: number }
  | { readonly event: 'error'; readonly message?: string; readonly duringDownload?: boolean };

/** A timer as the tray lists it. */
export interface TrayTimer {
  readonly taskId: string;
  readonly taskTitle: string;
  /** Milliseconds since 1970. */
  readonly startTime: number;
  /** Seconds, without those since `startTime` while it runs. */
  readonly duration: number;
  readonly isRunning: boolean;
}

/** What the tray's menu is built from. */
export interface TrayState {
  readonly activeTimers: readonly TrayTimer[];
  readonly recentTasks: readonly { readonly id: string; readonly title: string }[];
  readonly currentBranch?: string;
}

/** Who is signed in, with the access token that the program signs its own requests with. */
export interface DesktopSession {
  readonly userId: number;
  readonly token: string;
}

/** What the page tells the program, by channel. */
export interface ToDesktop {
  /** Sent by the bridge itself: from now on the page hears this channel. */
  readonly 'page-listens': keyof FromDesktop;
  /** Sent by the bridge itself: somebody has clicked. Of a screen reader's clicks the system reports no press. */
  readonly 'page-clicked': null;
  /** Null when nobody is signed in. Sent whenever somebody signs in or out, and as the answer to "renew-session". */
  readonly 'update-session': DesktopSession | null;
  readonly 'update-menu-bar': Partial<TrayState>;
  /** Whether a timer runs. */
  readonly 'update-timer-status': boolean;
  /** How many messages are unread. */
  readonly 'update-badge': number;
  /** `data` comes back, unread by the program, when the notification is clicked. */
  readonly 'show-notification': { readonly title: string; readonly body: string; readonly data: unknown };
  /** The person is asked something: brings the window before all others, minimised or not. */
  readonly 'show-window': null;
}

/** What the program tells the page, by channel: the first four are commands of the tray. */
export interface FromDesktop {
  /** `command` is what the menu offered, which may be older than the timers. */
  readonly 'toggle-timer': [taskId: string, command: 'start' | 'stop'];
  readonly 'view-task': [taskId: string];
  readonly 'start-task-timer': [taskId: string];
  readonly 'open-new-task-modal': [];
  readonly 'deep-link': [link: { readonly taskId: string }];
  readonly 'notification-clicked': [data: unknown];
  readonly 'update-status': [status: UpdateStatus];
  readonly 'claude-status': [status: AgentStatus];
  /** The server no longer takes this token: the page sends "update-session" with another one. */
  readonly 'renew-session': [expiredToken: string];
}

/** `success` alone says whether the request ran; how each repository fared stands in its own result. */
export type Answer<Fields = object> = ({ readonly success: true } & Fields) | Refusal;
interface Refusal {
  readonly success: false;
  readonly error: string;
}
/** An answer with a text for the person, whatever came of it. */
export type Told<Fields = object> = { readonly success: boolean; readonly message: string } & Fields;
/** `git stash pop` brings back what was stashed, which may be a part when the rest could not be. */
export type Stashed = Told<{ readonly hasStashed?: boolean }>;

/** No project means the repositories that are not a project's. */
type ProjectId = string | null | undefined;

/** What the page asks of the program, by channel. */
export interface DesktopRequests {
  /**
   * `taskBranches` names those that people have chosen for tasks on this machine. With it, changes that were committed on a
   * new branch's base before move there, unless the base is one of them.
   */
  'git-checkout-branch'(
    branch: string,
    projectId: ProjectId,
    taskBranches?: readonly string[],
  ): Answer<{ results: readonly CheckoutResult[] }>;
  /** Fails where other changes than the `lost` ones would be discarded: the person was asked about these. */
  'git-force-checkout'(
    branch: string,
    projectId: ProjectId,
    lost?: readonly FileOfRepository[],
  ): Answer<{ results: readonly CheckoutResult[] }>;
  /**
   * The current branch by the repository's name, or "unknown", or "error". `agentTask` is the title of the task that an
   * agent works on there: until it ends, no other branch can be checked out.
   */
  'git-get-current-branches'(
    projectId: ProjectId,
  ): Answer<{ branches: Readonly<Record<string, string>>; agentTask?: string | undefined }>;
  'git-get-available-branches-remotes'(
    projectId: ProjectId,
  ): Answer<{ branches: readonly string[]; remotes: readonly string[] }>;
  /** With a `branch`, it is told which files a forced checkout of that one would spare. */
  'git-check-uncommitted-changes'(
    projectId: ProjectId,
    branch?: string,
  ): Answer<{ repos: readonly RepositoryChanges[]; unread: readonly UnreadRepository[] }>;
  /**
   * The files of `leftOut` stay as they are, and so do new files that hold secrets by their name, but for the `secrets` that
   * the person has chosen.
   */
  'git-commit-changes'(
    message: string,
    projectId: ProjectId,
    leftOut?: readonly FileOfRepository[],
    secrets?: readonly FileOfRepository[],
  ): Answer<{ results: readonly CommitResult[] }>;
  'git-stash-changes'(projectId: ProjectId): Told<{ repos: readonly ({ name: string } & Stashed)[] }> | Refusal;
  'git-discard-files'(
    repository: string,
    paths: readonly string[],
    projectId: ProjectId,
  ): Told<{ results?: readonly { file: string; success: boolean; message: string }[] }>;
  'git-stash-files'(repository: string, paths: readonly string[], projectId: ProjectId): Stashed;
  /** Where the two requests that follow can push a branch. */
  'git-get-publish-targets'(branch: string, projectId: ProjectId): Answer<{ targets: readonly PublishTarget[] }>;
  'git-create-pr'(
    branch: string,
    taskTitle: string,
    projectId: ProjectId,
  ): Answer<{ results: readonly PullRequestResult[] }>;
  /** `committed` names the repositories that have the commit, if not all do: only those are acted on. */
  'git-update-pr'(
    branch: string,
    commitMessage: string,
    projectId: ProjectId,
    committed?: readonly string[],
  ): Answer<{ results: readonly PullRequestResult[] }>;

  'git-get-base-dir'(): Answer<{ dir: string }>;
  'git-set-base-dir'(folder: string): Answer;
  'git-get-project-config'(projectId: string): Answer<{ config: ProjectGitConfig | null }>;
  'git-set-project-config'(projectId: string, config: ProjectGitConfig): Answer;
  'git-get-timer-stop-behavior'(): Answer<{ behavior: TimerStopBehavior }>;
  'git-set-timer-stop-behavior'(behavior: TimerStopBehavior): Answer;
  'git-get-default-remote'(): Answer<{ remote: string }>;
  'git-set-default-remote'(remote: string): Answer;

  'claude-start-session'(start: AgentStart): Told<{ taskId?: string }>;
  'claude-stop-session'(taskId: string): Told;
  'claude-get-status'(
    taskId: string,
  ): Answer<{ running: false } | { running: true; startedAt: string; lastOutput: string }>;
  'claude-get-running-sessions'(): Answer<{ sessions: readonly { taskId: string; startedAt: string }[] }>;
  /** What agents have committed and nobody has pushed; on this branch of a project alone, if one is named. */
  'claude-get-commits'(branch?: string, projectId?: ProjectId): Answer<{ commits: readonly AgentCommits[] }>;
  /** What a person says to publishing them. */
  'claude-answer-commits'(commits: Pick<AgentCommits, 'taskId' | 'branch'>, mayPublish: boolean): Answer;
  'claude-get-enabled'(): Answer<{ enabled: boolean }>;
  'claude-set-enabled'(isEnabled: boolean): Answer;

  /** The task of a link that came before a page could take it. Told once. */
  'get-pending-deep-link'(): string | null;
  'get-app-version'(): string;
  /** Opens an address in the system's browser. */
  'open-external'(url: string): Answer;
  'check-for-update'(): Answer;
  /** Answers when the download has ended, however it did. */
  'download-update'(): Answer;
  /** Ends the program and starts the new one. */
  'install-update'(): Answer;
  'get-update-status'(): UpdateStatus | null;
}

/** A request as the page makes it. */
export type Ask<Channel extends keyof DesktopRequests> = (
  ...args: Parameters<DesktopRequests[Channel]>
) => Promise<ReturnType<DesktopRequests[Channel]>>;
