/** Names the message for a project's next commit among the unsent texts. */
export function commitMessagePlace(projectId: string): string {
  return `commit message ${projectId}`;
}
