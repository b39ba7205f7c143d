import type { Id } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { findById } from '#core/store/findById.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** One of the projects that the person can see, by its id. */
export const useProject = (projectId: Id | null | undefined): Project | undefined =>
  useSelect('projects', (projects) => findById(projects, projectId));
