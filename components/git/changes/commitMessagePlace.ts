import { placeOf } from '#core/session/unsentKinds.ts';

/** Names the message for a project's next commit among the unsent texts. */
export function commitMessagePlace(projectId: string): string {
  return placeOf('commitMessage', projectId);
}
