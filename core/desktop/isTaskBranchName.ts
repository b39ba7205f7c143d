/** Whether `buildTaskBranchName` gives such a name: else a person has typed it, and the branch may be anybody's. */
export function isTaskBranchName(name: string): boolean {
  return /^task-[\da-f]{8}-/.test(name);
}
