/*
 * Loads the task lists of projects page by page and keeps them while the component lives. `load`
 * asks only for projects without a list, and returns the lists at once so that its caller need not
 * wait for a render. Projects that failed are named in `failed` and tried again when next asked
 * for.
 */
import { useRef, useState } from 'react';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { Project } from '#core/records/project.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import type { TaskChoices } from './importRow.ts';

type TaskList = TaskChoices extends ReadonlyMap<unknown, infer List> ? List : never;

const NONE: TaskChoices = new Map();

/** All tasks of projects, finished ones too, each loaded once. Stops when nobody `isWaiting` any longer. */
export function useTaskLists(isWaiting: () => boolean) {
  // State read inside a running `load` would be that of an older render; the ref is current after
  // each wait.
  const loaded = useRef(NONE);
  const [lists, setLists] = useState(NONE);
  const [failed, setFailed] = useState<readonly Project['id'][]>([]);

  async function load(projects: readonly Project['id'][]): Promise<TaskChoices> {
    const failures: Project['id'][] = [];
    const missing = projects.filter((id) => !loaded.current.has(id));
    await withFewAtOnce(missing, async (id) => {
      const list = await loadAllTasks(id, isWaiting);
      // A new map, since the former one may already be in state or with a caller.
      if (list) loaded.current = new Map([...loaded.current, [id, list]]);
      else failures.push(id);
    });
    setLists(loaded.current);
    setFailed((before) => [...before.filter((id) => !missing.includes(id)), ...failures]);
    return loaded.current;
  }

  return { lists, load, failed };
}

async function loadAllTasks(project: Project['id'], isWaiting: () => boolean): Promise<TaskList | undefined> {
  const tasks = new Map<string, TaskList[number]>(); // one may move to the next page meanwhile
  for (let page = 1, last = 1; page <= last; page++) {
    const answer = isWaiting() && (await loadProjectTasks(project, '', '', 'asc', page, '', '', 'all'));
    // Half a list is never kept: stopping midway counts as a failure too.
    if (!answer || !answer.success) return undefined;
    for (const { id, title } of answer.tasks) tasks.set(id, { id, title });
    last = answer.last_page;
  }
  return [...tasks.values()];
}
