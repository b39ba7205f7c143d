import { ownTimersOfToday } from '#components/timers/ownTimersOfToday.ts';
import type { TrayTimer } from '#core/desktop/messages.ts';
import { onMachineClock } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { lastStart } from '#core/timers/lastStart.ts';

const MOST = 15;

type Listed = Pick<
  Timer,
  | 'company_user_id'
  | 'status'
  | 'report_at'
  | 'task_id'
  | 'task_title'
  | 'project_id'
  | 'created_at'
  | 'restarted_at'
  | 'duration'
>;
type Named = Pick<Project, 'id' | 'name' | 'acronym'>;

/** A person's timers of today that belong to a task, as the desktop's tray lists them: what runs first, then the latest. */
export function trayTimers(
  timers: readonly Listed[],
  projects: readonly Named[],
  companyUserId: number | undefined,
): TrayTimer[] {
  return ownTimersOfToday(timers, companyUserId)
    .filter((timer) => timer.task_id)
    .toSorted(
      (one, other) =>
        Number(isRunning(other)) - Number(isRunning(one)) || instantOf(other.report_at) - instantOf(one.report_at),
    )
    .slice(0, MOST)
    .map((timer) => ({
      taskId: timer.task_id!,
      taskTitle: titleOf(timer, projects),
      startTime: onMachineClock(lastStart(timer) ?? 0),
      duration: timer.duration || 0,
      isRunning: isRunning(timer),
    }));
}

function isRunning({ status }: Listed): boolean {
  return status === 'running';
}

/** "[WEB] Price list" */
function titleOf({ task_title, project_id }: Listed, projects: readonly Named[]): string {
  const project = projects.find(({ id }) => sameId(id, project_id));
  const prefix = project?.acronym || project?.name?.slice(0, 3).toUpperCase();
  const title = task_title || 'Untitled Task';
  return prefix ? `[${prefix}] ${title}` : title;
}

/** Milliseconds since 1970. */
function instantOf(instant: string | null): number {
  return readInstant(instant)?.valueOf() ?? 0;
}
