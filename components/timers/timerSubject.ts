import type { Timer } from '#core/records/timer.ts';

/** What a timer's buttons are named after: its task, else its project. */
export function timerSubject({ task_title, project_name }: Timer): string | null {
  return task_title || project_name;
}
