import type { PullRequestResult } from '#core/desktop/git.ts';
import { projectRepositories } from '../projectRepositories.ts';
import { toastReasons } from './toastReasons.ts';

/**
 * Says why repositories could not be published; of each one once until the program starts anew, since some are meant to
 * have no remote, and once for each reason where it was tried. Resolves to those that it told of.
 */
export async function toastUnpublished(
  failing: string,
  projectId: string,
  results: readonly PullRequestResult[],
): Promise<readonly PullRequestResult[]> {
  const failed = results.filter(({ success }) => !success);
  if (failed.length === 0) return [];
  const configured = await projectRepositories(projectId).catch(() => []);
  const news = failed.filter(({ repo, message, error, reason = message }) => {
    const folder = configured.find(({ name }) => name === repo)?.path ?? repo;
    return !isTold(error ? `${folder}:${reason}` : folder);
  });
  toastReasons(failing, news);
  return news;
}

/** Notes it in the window, whose storage outlives a reload and ends with the program. */
function isTold(failure: string): boolean {
  const key = `unpublished:${failure}`;
  try {
    if (sessionStorage.getItem(key)) return true;
    sessionStorage.setItem(key, '1');
  } catch {
    // Storage is refused or full: better told again than never.
  }
  return false;
}
