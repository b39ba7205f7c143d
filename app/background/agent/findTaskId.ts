import { apiPath } from '#core/lib/apiPath.ts';
import type { AskWorkspace } from './askWorkspace.ts';
import { failureText } from './failureText.ts';
import { isFields } from './parseFields.ts';

/** Letters of the title that the server is asked for. */
const SEARCHED = 50;

/** The id of a task that is known by its project and its exact title. */
export async function findTaskId(ask: AskWorkspace, projectId: string, title: string): Promise<string | undefined> {
  console.log(`[Claude] Task ID missing, fetching from API for project ${projectId}...`);
  const search = encodeURIComponent([...title].slice(0, SEARCHED).join(''));
  try {
    const { ok, status, fields } = await ask(
      `${apiPath`load-projects/${projectId}`}?page_number=1&search=${search}&status=all`,
    );
    if (!ok) throw new Error(`HTTP ${status}`);
    const tasks = Array.isArray(fields.tasks) ? fields.tasks.filter(isFields) : [];
    const task = tasks.find((found) => found.title === title);
    if (task) {
      console.log(`[Claude] Resolved task ID: ${String(task.id)}`);
      return String(task.id);
    }
    console.log(`[Claude] Could not find task by search. API returned ${tasks.length} tasks`);
  } catch (error) {
    console.error(`[Claude] Failed to resolve task ID: ${failureText(error)}`);
  }
  return undefined;
}
