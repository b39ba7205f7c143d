import type { Project } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** The tags that a new task of a project can be given. */
export function useOfferedTags(project: Pick<Project, 'tags'> | undefined): readonly Pick<Tag, 'id' | 'title'>[] {
  const all = useSelect('tags', (tags) => tags);
  return project?.tags.length ? project.tags : all;
}
