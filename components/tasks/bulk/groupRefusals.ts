import type { Refusals } from '#core/api/changeMany.ts';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { Task } from '#core/records/task.ts';

interface Refused {
  readonly reason: string;
  readonly titles: readonly string[];
}

/** The tasks that stay as they were, by reason. Nobody is left to be told once the session is over. */
export function groupRefusals(refusals: Refusals, tasks: readonly Pick<Task, 'id' | 'title'>[]): readonly Refused[] {
  const titles = new Map(tasks.map(({ id, title }) => [id, title]));
  const byReason = new Map<string, string[]>();
  for (const [id, failure] of refusals) {
    if (failure.signedOut || failure.authExpired) continue;
    const reason = failure.message || (isUnreachable(failure) ? NO_ANSWER : 'The server refused the change.');
    byReason.set(reason, [...(byReason.get(reason) ?? []), titles.get(id) || 'Untitled task']);
  }
  return [...byReason].map(([reason, names]) => ({ reason, titles: names }));
}
