import { withoutStandIns } from '../records/record.ts';
import type { Tag } from '../records/tag.ts';
import type { Task } from '../records/task.ts';
import { assignTags } from '../services/tags.ts';
import { getTaskQuick } from '../services/tasks.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { layOverTask } from './layOverTask.ts';
import { taskEdits } from './taskEdits.ts';

/**
 * Puts a tag on a task, or takes it off when it is among those shown. The server takes the whole list, so it is asked
 * first for the newest: a colleague's tag stays. The caller tells of a refusal.
 */
export async function toggleTag(store: AppStore, { id, tags }: Pick<Task, 'id' | 'tags'>, tag: Tag) {
  const isOn = !tags.some((one) => one.id === tag.id);
  const change = (list: readonly Tag[]) => [...list.filter((one) => one.id !== tag.id), ...(isOn ? [tag] : [])];
  const takeAway = taskEdits.lay(id, { tags: change(tags) });
  try {
    return await inOwnTurn(`task ${id}`, async () => {
      const newest = await getTaskQuick(id);
      if (!newest.success) return newest;
      const sent: Partial<Task> = withoutStandIns(newest.task);
      const next = change(sent.tags ?? tags);
      const answer = await assignTags(
        id,
        next.map((one) => one.id),
      );
      if (answer.success) layOverTask(store, id, { tags: next });
      return answer;
    });
  } finally {
    takeAway();
  }
}
