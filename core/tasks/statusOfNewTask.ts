import { newTaskStatus } from '../lib/statuses.ts';
import type { Task } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';
import { findById } from '../store/findById.ts';

/** What a task that is made in a project begins with where the person chooses nothing. */
export function statusOfNewTask({ now }: Contents, projectId: Task['project_id']): string {
  const { statusLists, projects } = now();
  return newTaskStatus(statusLists, findById(projects, projectId));
}
