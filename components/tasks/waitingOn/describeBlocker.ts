import { now, readInstant } from '#core/lib/time.ts';
import type { TaskBlocker } from '#core/records/task.ts';

interface Waiting {
  /** Nothing while the task waits for nobody. */
  readonly label: string;
  readonly hint: string;
  readonly tone: 'plain' | 'answered' | 'replied' | 'waiting';
}

/** Whole days of 24 hours since then; none for a time to come. */
export const daysSince = (time: string | null | undefined) =>
  Math.max(0, Math.floor(now().diff(readInstant(time) ?? now(), 'hour') / 24));

/** Whom a task waits for, how long, and whether they have replied. */
export function describeBlocker(blocker: TaskBlocker | undefined): Waiting {
  if (!blocker) return { label: '', hint: 'Waiting on…', tone: 'plain' };
  const { blocker_user, blocker_label, waiting_since, reply_received_at, reply_answers_question: isAnswer } = blocker;
  const name = blocker_user?.name || blocker_label || 'someone';
  const days = daysSince(waiting_since);
  const age = days > 0 ? ` · ${days}d` : '';
  const note = blocker.note?.trim() ? ` — ${blocker.note.trim()}` : '';
  if (isAnswer) return { label: `${name} answered`, hint: `${name} answered${note} · clear?`, tone: 'answered' };
  if (reply_received_at && isAnswer === false) {
    return { label: `${name} · replied`, hint: `${name} replied${age}${note} · still waiting?`, tone: 'waiting' };
  }
  const tone = reply_received_at ? 'replied' : 'waiting';
  return { label: `${name}${age}`, hint: `Waiting on ${name}${age}${note}`, tone };
}
