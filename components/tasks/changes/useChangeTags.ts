import type { Tag } from '#core/records/tag.ts';
import type { Task } from '#core/records/task.ts';
import { useChangeTask } from './useChangeTask.ts';

const idsOf = (tags: readonly Tag[]) => tags.map(({ id }) => id);

/**
 * Gives a task the tags that somebody has chosen for it, in place of those that they saw. What a colleague has added or
 * removed meanwhile stays so. Resolves to whether that worked; a refusal has been told.
 */
export function useChangeTags() {
  const changeTask = useChangeTask();
  return async ({ id, tags: seen }: Pick<Task, 'id' | 'tags'>, chosen: readonly Tag[]): Promise<boolean> => {
    const [before, after] = [idsOf(seen), idsOf(chosen)];
    const added = after.filter((tag) => !before.includes(tag));
    const isUntouched = (tag: Tag['id']) => before.includes(tag) === after.includes(tag);
    const answer = await changeTask(
      id,
      { tags: after },
      { tags: chosen },
      ({ tags }) => tags && { tags: [...idsOf(tags).filter(isUntouched), ...added] },
    );
    return answer.success;
  };
}
