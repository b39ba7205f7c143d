import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { getTasksSummary } from '#core/services/tasks.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

export type ReferencedTask = Pick<Task, 'id' | 'title'> & Partial<Pick<Task, 'project_id'>>;

export interface ReferencedTasks {
  /** By id; `null` for those that the server doesn't tell. */
  readonly found: SharedMap<ReferencedTask | null>;
  readonly ask: (id: Task['id']) => void;
}

/** Tasks that messages name and the application doesn't hold. All that are asked for in one frame go in one request, each once. */
export function createReferencedTasks(): ReferencedTasks {
  const found = new SharedMap<ReferencedTask | null>();
  const asked = new Set<Task['id']>();
  let waiting: Task['id'][] = [];

  const send = async () => {
    const ids = waiting;
    waiting = [];
    const answer = await getTasksSummary(ids);
    const tasks = answer.success ? answer.tasks : [];
    found.set(...ids.map((id) => [id, tasks.find((task) => sameId(task.id, id)) ?? null] as const));
  };

  return {
    found,
    ask(id) {
      if (asked.has(id)) return;
      asked.add(id);
      if (waiting.length === 0) requestAnimationFrame(() => void send());
      waiting.push(id);
    },
  };
}
