import type { PullRequestResult } from '#core/desktop/git.ts';
import { projectRepositories } from '../projectRepositories.ts';
import { toastReasons } from './toastReasons.ts';

/**
 * Says why repositories could not be published; of each one once until the program starts anew, since some are meant to
 * have no remote. Resolves to those that it told of.
 */
export async function toastUnpublished(
  failing: string,
  projectId: string,
  results: readonly PullRequestResult[],
): Promise<readonly PullRequestResult[]> {
  const failed = results.filter(({ success }) => !success);
  if (failed.length === 0) return [];
  const configured = await projectRepositories(projectId).catch(() => []);
  const news = failed.filter(({ repo }) => !isTold(configured.find(({ name }) => name === repo)?.path ?? repo));
  toastReasons(failing, news);
  return news;
}

/** Notes the repository in the window, whose storage outlives a reload and ends with the program. */
function isTold(folder: string): boolean {
  const key = `unpublished:${folder}`;
  try {
    if (sessionStorage.getItem(key)) return true;
    sessionStorage.setItem(key, '1');
  } catch {
    // Storage is refused or full: better told again than never.
  }
  return false;
}
