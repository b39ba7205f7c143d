import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import { getTags } from '#core/services/tags.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Project id to its tags, for all rows. */
const known = new Map<Project['id'], readonly Tag[]>();
registerPersonalState(() => known.clear());

/** The tags of a project: those in view when they are its own, else loaded once for all of its tasks. */
export function useProjectTags(projectId: Project['id']) {
  const { tags } = useAppContext().state;
  const there = sameId(tags[0]?.project_id, projectId) ? tags : known.get(projectId);
  const load = async () => {
    const answer = await getTags();
    if (!answer.success) return answer;
    for (const { project_id } of answer.tags) {
      known.set(
        project_id,
        answer.tags.filter((tag) => tag.project_id === project_id),
      );
    }
    return { success: true, tags: known.get(projectId) ?? [] } as const;
  };
  return useRequest(projectId, load, there && { success: true, tags: there });
}
