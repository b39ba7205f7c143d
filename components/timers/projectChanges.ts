import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';

/** What moves a timer to a project. Its task stays only with its own. */
export function projectChanges(
  { id, client_id }: Pick<Project, 'id' | 'client_id'>,
  { project_id, task_id }: Pick<Timer, 'project_id' | 'task_id'>,
): Pick<Timer, 'project_id' | 'client_id' | 'task_id'> {
  return { project_id: id, client_id, task_id: sameId(id, project_id) ? task_id : null };
}
