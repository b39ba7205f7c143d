import type { Timer } from '#core/records/timer.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';

/** What a timer was on while it ran: it may be moved before anybody answers. */
type Work = Pick<Timer, 'task_id' | 'task_title' | 'project_id'>;

const unsent = unsentRecords<Work>('endedTimer');

/**
 * Timers that have ended, and whose changed files are still to be dealt with; and one that was just started, until its
 * branch is checked out. They stay on this machine until then.
 */
export const endedTimers = {
  keep: ({ id, task_id, task_title, project_id }: Timer) =>
    unsent.keep(String(id), { task_id, task_title, project_id }, ''),

  remove: ({ id }: Pick<Timer, 'id'>) => unsent.remove(String(id)),

  /** Calls back with each one that no open window asks about. */
  takeLeft: (ask: (id: Timer['id'], work: Work) => Promise<void>) =>
    unsent.sendLeft((id, work) => ask(Number(id), work)),
};
