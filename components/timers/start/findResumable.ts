import { sameId } from '#core/lib/sameId.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import type { AppState } from '#core/store/state.ts';
import { dayOf } from '../dayOf.ts';
import { isSettled } from '../isSettled.ts';
import { ownTimersOfToday } from '../ownTimersOfToday.ts';

/** What somebody works on: a task, or else a project or client. */
export interface Work {
  readonly task_id?: Timer['task_id'];
  /** Of a task: the one that it is in by now. Undefined where the page doesn't know. */
  readonly project_id?: Timer['project_id'] | undefined;
  readonly client_id?: Timer['client_id'];
}

/**
 * The timer that goes on when a person takes up work again: one of today, in the same project. None where a new one has to
 * start. The `chosen` one goes before others.
 */
export function findResumable(
  { timers, userData }: Pick<AppState, 'timers' | 'userData'>,
  work: Work,
  chosen?: Timer,
): Timer | undefined {
  const today = dayIn(0); // one that was forgotten on an earlier day still runs
  const inReach = ownTimersOfToday(timers, userData?.companyUser.id).filter(
    (timer) =>
      takesTime(timer) && dayOf(timer) === today && (!work.project_id || sameId(timer.project_id, work.project_id)),
  );
  return inReach.find(({ id }) => id === chosen?.id) ?? inReach.find((timer) => isOn(timer, work));
}

/** What came on top of a timer whose time to bill is set would never be billed. */
const takesTime = (timer: Timer) => !isSettled(timer) && !timer.invoice_duration;

function isOn(timer: Timer, { task_id, project_id, client_id }: Work): boolean {
  if (task_id) return sameId(timer.task_id, task_id);
  if (timer.task_id) return false;
  return Boolean(project_id) || (!timer.project_id && sameId(timer.client_id, client_id));
}
