import type { PullRequestResult } from '#core/desktop/git.ts';
import { listed } from '#core/lib/listed.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { toastError } from '#ui/toasts/toasts.ts';

/** Those of the message on the screen. */
let told: ReadonlySet<string> = new Set();

/**
 * Says why repositories failed, until the person closes it: in one message for all, also with those that still stand there,
 * since it lies over the page.
 */
export function toastReasons(failing: string, failed: readonly PullRequestResult[]): void {
  if (failed.length === 0) return;
  const reasonOf = ({ reason, message }: PullRequestResult) => (reason ?? message).replaceAll(/\s+/g, ' ');
  const lines = [...new Set(failed.map(reasonOf))].map((reason) => {
    const names = failed.filter((result) => reasonOf(result) === reason).map(({ repo }) => repo);
    return `${failing} ${listed(names)}. ${withoutDirectionMarks(reason)}`;
  });
  told = new Set([...told, ...lines]);
  const forget = () => (told = new Set());
  toastError([...told].join('\n'), { toastId: 'unpublished', autoClose: false, onClose: forget });
}
