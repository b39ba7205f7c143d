/*
 * Shows one timer without any means to change it: its project, task, time, note and the moment it
 * was reported for. The time follows the clock while the timer runs.
 */
import { timeToString } from '#core/lib/durations.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { useProject } from '../../projects/useProject.ts';
import { FormattedNote } from '../notes/FormattedNote.tsx';
import { useClock } from '../useClock.ts';

/** A timer in the drawer of somebody who only reads what was recorded. */
export function RecordedTimer({ timer }: { readonly timer: Timer }) {
  const project = useProject(timer.project_id);
  // The clock is asked for only with a running timer; the time of any other doesn't depend on it.
  const seconds = secondsOn(timer, useClock(timer.status === 'running'));
  // `task_id` alone decides whether there is a task. One with an empty title reads “Untitled”, so
  // that it isn't mistaken for time without a task.
  return (
    <article aria-label={`Timer ${timer.id}`} className="rounded-[10px] border border-line p-3">
      <div className="flex h-6 items-center gap-2">
        {project && <ProjectBadge project={project} />}
        <span className={`min-w-0 truncate ${timer.task_id ? 'font-medium text-ink' : 'text-ink-3'}`}>
          {timer.task_id ? timer.task_title || 'Untitled' : 'No task'}
        </span>
      </div>
      <p className="tlm-num mt-2 mb-1 text-20 font-semibold tracking-[-0.01em]">{timeToString(seconds, true)}</p>
      <FormattedNote note={timer.notes} />
      <p className="mt-1 text-11 text-ink-3">{readInstant(timer.report_at)?.format('YYYY-MM-DD h:mm A')}</p>
    </article>
  );
}
