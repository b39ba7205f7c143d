import type { Project } from '../records/project.ts';

/**
 * Names the turn in which a project is changed, for `inOwnTurn`. A save sends whole lists, made of those that the server had
 * a moment before: whatever adds to one of them by itself waits, or the save would remove it again.
 */
export const turnOfProject = (projectId: Project['id']): string => `project ${projectId}`;
