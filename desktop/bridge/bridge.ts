// Runs in the program's window before the page does, and gives it the bridge. It may import Electron alone.
import { contextBridge, ipcRenderer } from 'electron';
import type { WholeBridge } from '#core/desktop/desktopBridge.ts';
import type { Ask, DesktopRequests } from '#core/desktop/messages.ts';

/**
 * Ties a channel to its argument and answer types. Electron clones the arguments on their way, and
 * a function among them makes the request fail.
 */
function ask<Channel extends keyof DesktopRequests>(channel: Channel): Ask<Channel> {
  return (...args) => ipcRenderer.invoke(channel, ...args);
}

/** Registers a callback for what the program sends; returns what removes it again. */
function subscribe<Sent extends unknown[]>(channel: string, callback: (...sent: Sent) => void): () => void {
  // Each subscription gets a listener of its own, so one callback registered twice can be removed
  // once. The event is held back because its `sender` is the `ipcRenderer` itself, which would
  // give the page more than this bridge.
  const listener = (_event: unknown, ...sent: unknown[]) => callback(...(sent as Sent));
  ipcRenderer.on(channel, listener);
  // Told only once the listener is in place, so that what follows finds it.
  ipcRenderer.send('page-listens', channel); // what waited for it follows
  // Calling it again does nothing, since the listener is already gone.
  return () => void ipcRenderer.removeListener(channel, listener);
}

/** As `subscribe`, for messages of one part. */
function subscribeTo(channel: string) {
  // Only the first part is passed on: of `{ taskId: '7' }, 'more'` the callback gets the object
  // alone.
  return <Sent>(callback: (sent: Sent) => void) => subscribe(channel, (sent: Sent) => callback(sent));
}

const startSession = ask('claude-start-session');

/**
 * `ask` accepts only channels that `DesktopRequests` names. `subscribeTo` takes any string, so the
 * compiler won't notice a misspelled channel there.
 */
const bridge: WholeBridge = {
  // Spelled out rather than handed over as `ipcRenderer.send`, so that further arguments of a page
  // are dropped.
  send: (channel, payload) => ipcRenderer.send(channel, payload),
  on: (channel, callback) => subscribe(channel, callback),

  gitCheckoutBranch: ask('git-checkout-branch'),
  gitGetCurrentBranches: ask('git-get-current-branches'),
  gitSetBaseDir: ask('git-set-base-dir'),
  gitGetBaseDir: ask('git-get-base-dir'),
  gitGetProjectConfig: ask('git-get-project-config'),
  gitSetProjectConfig: ask('git-set-project-config'),
  gitCommitChanges: ask('git-commit-changes'),
  gitGetTimerStopBehavior: ask('git-get-timer-stop-behavior'),
  gitSetTimerStopBehavior: ask('git-set-timer-stop-behavior'),
  gitCheckUncommittedChanges: ask('git-check-uncommitted-changes'),
  gitGetPublishTargets: ask('git-get-publish-targets'),
  gitCreatePR: ask('git-create-pr'),
  gitUpdatePR: ask('git-update-pr'),
  gitGetDefaultRemote: ask('git-get-default-remote'),
  gitSetDefaultRemote: ask('git-set-default-remote'),
  gitGetAvailableBranchesAndRemotes: ask('git-get-available-branches-remotes'),
  gitStashChanges: ask('git-stash-changes'),
  gitForceCheckout: ask('git-force-checkout'),
  gitDiscardFiles: ask('git-discard-files'),
  gitStashFiles: ask('git-stash-files'),

  showNotification: (title, body, data) => ipcRenderer.send('show-notification', { title, body, data }),
  onNotificationClicked: subscribeTo('notification-clicked'),
  getPendingDeepLink: ask('get-pending-deep-link'),
  onDeepLink: subscribeTo('deep-link'),

  claudeStartSession: (start) => {
    // Without this copy a function in the task would make the whole request fail, as Electron
    // can't clone it. A missing task stays missing. The other fields of `start` are passed on as
    // they are.
    const task = start.task && JSON.parse(JSON.stringify(start.task)); // dates become text, functions are left out
    // Names the fields without their values, and leaves out the token.
    console.log('[Claude Preload] taskId:', task?.taskId, 'keys:', task ? Object.keys(task) : 'null');
    return startSession({ ...start, task });
  },
  claudeStopSession: ask('claude-stop-session'),
  claudeGetStatus: ask('claude-get-status'),
  claudeGetRunningSessions: ask('claude-get-running-sessions'),
  claudeGetCommits: ask('claude-get-commits'),
  claudeAnswerCommits: ask('claude-answer-commits'),
  claudeGetEnabled: ask('claude-get-enabled'),
  claudeSetEnabled: ask('claude-set-enabled'),
  onClaudeStatus: subscribeTo('claude-status'),

  openExternal: ask('open-external'),
  getAppVersion: ask('get-app-version'),
  checkForUpdate: ask('check-for-update'),
  downloadUpdate: ask('download-update'),
  installUpdate: ask('install-update'),
  getUpdateStatus: ask('get-update-status'),
  onUpdateStatus: subscribeTo('update-status'),
};

// Pages reach it as `window.ipc`. Electron gives them a copy, so the object has to be complete by
// now: what is added to `bridge` later wouldn't arrive.
contextBridge.exposeInMainWorld('ipc', bridge);

// Before the page's own listeners, which may open something.
window.addEventListener('click', ({ isTrusted }) => isTrusted && ipcRenderer.send('page-clicked', null), true);
