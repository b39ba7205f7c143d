import type { ListedTask } from '#core/store/state.ts';
import { projects, statuses, tags } from '#testing/samples/agency.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { nextFrame } from './typeInto.ts';

/** Ids of the tasks whose rows have been drawn since it was emptied. */
export const drawn = new Set<string>();

/** A task that notices when its row is drawn, by a field that nothing else reads. */
export function makeTask(at: number, title: string, projectId?: string): ListedTask {
  const id = `task-${at}`;
  const task = sampleTask({
    id,
    title,
    project_id: projectId ?? projects[at % projects.length]!.id,
    status: statuses[at % 5]!.value,
    tags: tags.slice(0, at % 3),
  });
  return Object.defineProperty(task, 'job_board_meta', { enumerable: true, get: () => (drawn.add(id), null) });
}

/** How many rows are drawn because of what somebody does. */
export async function rowsDrawnBy(act: () => void): Promise<number> {
  drawn.clear();
  act();
  await nextFrame();
  return drawn.size;
}
