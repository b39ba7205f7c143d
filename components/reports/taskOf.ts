import type { Timer } from '#core/records/timer.ts';

/** The task of a timer in a report, as its dialog takes it. */
export function taskOf({ task_id: id, task_title: title, project_id }: Timer) {
  return id ? { id, title: title ?? '', project_id } : undefined;
}
