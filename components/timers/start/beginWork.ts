import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import type { Timer } from '#core/records/timer.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import type { GitTask } from '../../git/taskBranch/taskBranch.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';
import { endedTimers } from '../stop/endedTimers.ts';

/** Names the branch of a task. */
export type BranchOf = (task: GitTask) => string | Promise<string>;

/** What a start has changed, for the repositories to follow. */
export interface WorkChange {
  readonly started: Timer;
  /** The person's timer that ran before, as it was then. */
  readonly previous: Timer | undefined;
  /** Without it, repositories change only to a branch that the person has named before. */
  readonly branchOf: BranchOf | undefined;
}

type Follower = (change: WorkChange) => void;

let follower: Follower | undefined;
/** Timers start sooner than the code for repositories has come. */
const waiting: WorkChange[] = [];
registerPersonalState(() => void waiting.splice(0));

/** Sends the start of a timer, or what has one go on. Whatever it changes for repositories is followed later. */
export async function beginWork(
  store: AppStore,
  send: () => Promise<Timer | undefined>,
  branchOf?: BranchOf,
): Promise<Timer | undefined> {
  // In turn, since an earlier start may still be on its way.
  const running = inTurn('timers', async () => {
    const { timers, userData } = store.now();
    const timer = ownRunningTimer(timers, userData?.companyUser.id);
    // This page may be left before the answer: then the next one deals with the files.
    if (timer && desktopBridge()?.gitGetProjectConfig) endedTimers.keep(timer);
    return timer;
  });
  const started = await send();
  const previous = await running;
  if (!started) {
    if (previous && !isRunOver(previous, store.now().timers)) endedTimers.remove(previous);
    return undefined;
  }
  const change = { started, previous, branchOf };
  if (follower) follower(change);
  else waiting.push(change);
  return started;
}

/** Has changes followed from now on. Returns the end of it. */
export function followWork(follow: Follower): () => void {
  follower = follow;
  waiting.splice(0).forEach(follow);
  return () => {
    if (follower === follow) follower = undefined;
  };
}
