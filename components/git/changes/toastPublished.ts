import type { PullRequestResult } from '#core/desktop/git.ts';
import { safeLink } from '#core/lib/links.ts';
import { toastSuccess, toastWithStep } from '#ui/toasts/toasts.ts';
import { describePublished } from './describePublished.ts';

/** Time to look up and press the button. */
const DURATION_MS = 10_000;

/** Says what has left this machine without a question, and leads to the pull request: the first, which names the others. */
export function toastPublished(branch: string, results: readonly PullRequestResult[]): void {
  const text = describePublished(branch, results);
  if (!text) return;
  const news = results.filter(({ hasPushed, hasOpened }) => hasPushed || hasOpened);
  const address = safeLink((news.find(({ hasOpened }) => hasOpened) ?? news.find(({ prUrl }) => prUrl))?.prUrl);
  if (!address) return toastSuccess(text, { autoClose: DURATION_MS });
  toastWithStep(text, 'Open', () => window.open(address, '_blank', 'noopener,noreferrer'), { duration: DURATION_MS });
}
