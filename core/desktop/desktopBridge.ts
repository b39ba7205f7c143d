/*
 * Types the bridge that the desktop program puts on `window.ipc` and gives the page its two ways
 * there: `desktopBridge` for requests and listeners, `sendToDesktop` for messages that get no
 * answer. Payloads, arguments and answers come from the channel maps in `messages.ts`, so a change
 * there reaches callers through the type check. Nothing is checked at run time.
 */
import type { AgentStatus } from './agent.ts';
import type { Ask, FromDesktop, NoticeTarget, ToDesktop, UpdateStatus } from './messages.ts';

type StopListening = () => void;

/** The bridge that the desktop program gives its window. Older programs lack some of it, so test for each call. */
export type DesktopBridge = Readonly<Partial<WholeBridge>>;

/**
 * Members are written as if all were there; `Partial` in `DesktopBridge` makes each possibly
 * undefined, also one that is added here later.
 */
export interface WholeBridge {
  send<Channel extends keyof ToDesktop>(channel: Channel, payload: ToDesktop[Channel]): void;
  /**
   * The channel fixes what the listener gets: for "toggle-timer" a task id and "start" or "stop".
   */
  on<Channel extends keyof FromDesktop>(
    channel: Channel,
    listener: (...sent: FromDesktop[Channel]) => void,
  ): StopListening;

  /**
   * `Ask` wraps the answer of the channel's entry in a promise. A refusal is an ordinary answer
   * with `success: false`, so look at that before the other fields.
   */
  gitCheckoutBranch: Ask<'git-checkout-branch'>;
  gitGetCurrentBranches: Ask<'git-get-current-branches'>;
  gitSetBaseDir: Ask<'git-set-base-dir'>;
  gitGetBaseDir: Ask<'git-get-base-dir'>;
  gitGetProjectConfig: Ask<'git-get-project-config'>;
  gitSetProjectConfig: Ask<'git-set-project-config'>;
  gitCommitChanges: Ask<'git-commit-changes'>;
  gitGetTimerStopBehavior: Ask<'git-get-timer-stop-behavior'>;
  gitSetTimerStopBehavior: Ask<'git-set-timer-stop-behavior'>;
  gitCheckUncommittedChanges: Ask<'git-check-uncommitted-changes'>;
  gitGetPublishTargets: Ask<'git-get-publish-targets'>;
  gitCreatePR: Ask<'git-create-pr'>;
  gitUpdatePR: Ask<'git-update-pr'>;
  gitGetDefaultRemote: Ask<'git-get-default-remote'>;
  gitSetDefaultRemote: Ask<'git-set-default-remote'>;
  gitGetAvailableBranchesAndRemotes: Ask<'git-get-available-branches-remotes'>;
  gitStashChanges: Ask<'git-stash-changes'>;
  gitForceCheckout: Ask<'git-force-checkout'>;
  gitDiscardFiles: Ask<'git-discard-files'>;
  gitStashFiles: Ask<'git-stash-files'>;

  showNotification(title: string, body: string, target: NoticeTarget): void;
  onNotificationClicked(listener: (target: NoticeTarget) => void): StopListening;
  getPendingDeepLink: Ask<'get-pending-deep-link'>;
  onDeepLink(listener: (link: { readonly taskId?: string }) => void): StopListening;

  claudeStartSession: Ask<'claude-start-session'>;
  claudeStopSession: Ask<'claude-stop-session'>;
  claudeGetStatus: Ask<'claude-get-status'>;
  claudeGetRunningSessions: Ask<'claude-get-running-sessions'>;
  claudeGetCommits: Ask<'claude-get-commits'>;
  claudeAnswerCommits: Ask<'claude-answer-commits'>;
  claudeGetEnabled: Ask<'claude-get-enabled'>;
  claudeSetEnabled: Ask<'claude-set-enabled'>;
  onClaudeStatus(listener: (status: AgentStatus) => void): StopListening;

  openExternal: Ask<'open-external'>;
  getAppVersion: Ask<'get-app-version'>;
  checkForUpdate: Ask<'check-for-update'>;
  downloadUpdate: Ask<'download-update'>;
  installUpdate: Ask<'install-update'>;
  getUpdateStatus: Ask<'get-update-status'>;
  onUpdateStatus(listener: (status: UpdateStatus) => void): StopListening;
}

declare global {
  interface Window {
    readonly ipc?: DesktopBridge;
  }
}

/** The desktop program's bridge; none in an ordinary browser. */
export function desktopBridge(): DesktopBridge | undefined {
  return window.ipc;
}

/** Tells the desktop program something; nobody in an ordinary browser. */
export function sendToDesktop<Channel extends keyof ToDesktop>(channel: Channel, payload: ToDesktop[Channel]): void {
  // Without a bridge, or with one that lacks `send`, the message is dropped and the caller isn't
  // told.
  desktopBridge()?.send?.(channel, payload);
}
