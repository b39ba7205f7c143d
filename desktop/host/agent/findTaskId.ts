import { apiPath } from '#core/lib/apiPath.ts';
import { percentEncode } from '#core/lib/percentEncode.ts';
import type { AskWorkspace } from '../../agent-tools/askWorkspace.ts';
import { listOf } from '../../agent-tools/fields.ts';

/** Letters of the title that the server is asked for. */
const SEARCHED = 50;

/** The id of a task that is known by its project and its exact title. */
export async function findTaskId(ask: AskWorkspace, projectId: string, title: string): Promise<string | undefined> {
  console.log(`[Claude] Task ID missing, fetching from API for project ${projectId}...`);
  const path = apiPath`load-projects/${projectId}`;
  const search = percentEncode([...title].slice(0, SEARCHED).join(''));
  try {
    const tasks = listOf((await ask('GET', path && `${path}?page_number=1&search=${search}&status=all`)).tasks);
    const task = tasks.find((found) => found.title === title);
    if (task) {
      console.log(`[Claude] Resolved task ID: ${String(task.id)}`);
      return String(task.id);
    }
    console.log(`[Claude] Could not find task by search. API returned ${tasks.length} tasks`);
  } catch (error) {
    console.error(`[Claude] Failed to resolve task ID: ${(error as Error).message}`);
  }
  return undefined;
}
