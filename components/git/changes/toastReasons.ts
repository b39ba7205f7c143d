import type { PullRequestResult } from '#core/desktop/git.ts';
import { listed } from '#core/lib/listed.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { toastError } from '#ui/toasts/toasts.ts';

/** Says why repositories failed. It stays until the person closes it: one message for all, since it lies over the page. */
export function toastReasons(failing: string, failed: readonly PullRequestResult[]): void {
  const reasonOf = ({ reason, message }: PullRequestResult) => (reason ?? message).replaceAll(/\s+/g, ' ');
  const lines = [...new Set(failed.map(reasonOf))].map((reason) => {
    const names = failed.filter((result) => reasonOf(result) === reason).map(({ repo }) => repo);
    return `${failing} ${listed(names)}. ${withoutDirectionMarks(reason)}`;
  });
  if (lines.length > 0) toastError(lines.join('\n'), { autoClose: false });
}
