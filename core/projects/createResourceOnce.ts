import { createOnce, type Unanswered } from '../api/createOnce.ts';
import type { ProjectResource } from '../records/project.ts';
import { createProjectResource, type NewProjectResource, updateProjectResource } from '../services/projectResources.ts';
import { loadProjectDetails } from '../services/projects.ts';

interface TriedResource {
  readonly resource: Required<Pick<NewProjectResource, 'project_id' | 'label' | 'type'>> & NewProjectResource;
  /** The links and notes that the project had before. */
  readonly known: readonly ProjectResource['id'][];
}

/** Adds the link or note of one form once, though the answer to a try may be lost or the page end before it comes. */
export const createResourceOnce = (unanswered: Unanswered<TriedResource>) =>
  createOnce(
    ({ resource }: TriedResource) => createProjectResource(resource),
    async ({ resource: sent, known }, { resource: wanted }) => {
      const answer = await loadProjectDetails(sent.project_id);
      if (!answer.success) return answer;
      const made = answer.project.resources.find(
        ({ id, label, type }) => !known.includes(id) && label === sent.label && type === sent.type,
      );
      if (!made) return undefined;
      const { url, label, body } = wanted;
      const isSame = url === sent.url && label === sent.label && body === sent.body;
      return isSame ? { success: true, resource: made } : updateProjectResource(made.id, { url, label, body });
    },
    unanswered,
  );
