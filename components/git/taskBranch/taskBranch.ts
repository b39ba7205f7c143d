import { buildTaskBranchName } from '#core/desktop/buildTaskBranchName.ts';
import { readStored, storedKeys } from '#core/lib/storage.ts';

/** A task as the git steps need it. */
export interface GitTask {
  readonly id: string;
  readonly title: string | null;
  readonly project_id: string | null;
}

/** The branch that a task's work is done on: the one that the person has chosen on this machine, else one named after the task. */
export function taskBranch({ id, title }: Pick<GitTask, 'id' | 'title'>): string {
  return getTaskBranch(id) ?? buildTaskBranchName(id, title);
}

/** The branch that the person has chosen for a task on this machine. */
export function getTaskBranch(taskId: string): string | null {
  try {
    return localStorage.getItem(storedAs(taskId));
  } catch {
    return null;
  }
}

export function setTaskBranch(taskId: string, branch: string): void {
  try {
    localStorage.setItem(storedAs(taskId), branch);
  } catch {
    // Storage is full or refused: the next start asks again.
  }
}

/** All branches that people have chosen for tasks on this machine. */
export function taskBranches(): readonly string[] {
  return storedKeys(storedAs('')).flatMap((key) => readStored(key) ?? []);
}

function storedAs(taskId: string): string {
  return `task-branch-${taskId}`;
}
