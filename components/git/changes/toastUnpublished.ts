import type { PullRequestResult } from '#core/desktop/git.ts';
import { listed } from '#core/lib/listed.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { projectRepositories } from '../projectRepositories.ts';

/**
 * Says why repositories could not be published; of each one once until the program starts anew, since some are meant to
 * have no remote. So the message stays until the person closes it: one for all, since it lies over the page.
 */
export async function toastUnpublished(
  failing: string,
  projectId: string,
  results: readonly PullRequestResult[],
): Promise<void> {
  const failed = results.filter(({ success }) => !success);
  if (failed.length === 0) return;
  const configured = await projectRepositories(projectId).catch(() => []);
  const news = failed.filter(({ repo }) => !isTold(configured.find(({ name }) => name === repo)?.path ?? repo));
  const reasonOf = ({ reason, message }: PullRequestResult) => (reason ?? message).replaceAll(/\s+/g, ' ');
  const lines = [...new Set(news.map(reasonOf))].map((reason) => {
    const names = news.filter((result) => reasonOf(result) === reason).map(({ repo }) => repo);
    return `${failing} ${listed(names)}. ${withoutDirectionMarks(reason)}`;
  });
  if (lines.length > 0) toastError(lines.join('\n'), { autoClose: false });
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
