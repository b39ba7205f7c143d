import type { Id } from '#core/lib/sameId.ts';
import { distinctName } from '#core/projects/distinctName.ts';
import { findById } from '#core/store/findById.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** What to call a project in a sentence, also beside others of its name. None for one that the person cannot see. */
export const useProjectName = (projectId: Id | null | undefined): string | undefined =>
  useSelect('projects', (projects) => {
    const project = findById(projects, projectId);
    return project && distinctName(project, projects);
  });
