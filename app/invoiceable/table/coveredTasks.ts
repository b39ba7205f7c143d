import { noteText } from '#components/timers/notes/noteText.ts';
import type { Timer } from '#core/records/timer.ts';

interface CoveredTask {
  readonly title: string;
  /** Of the timer that first names the task. */
  readonly notes: string;
}

/** The tasks that the time of a contract went into, each once. */
export function coveredTasks(timers: readonly Pick<Timer, 'task_title' | 'notes'>[]): readonly CoveredTask[] {
  const notesOf = new Map<string, string | null>();
  for (const { task_title, notes } of timers) {
    const title = task_title?.trim();
    if (title && !notesOf.has(title)) notesOf.set(title, notes);
  }
  return Array.from(notesOf, ([title, notes]) => ({ title, notes: noteText(notes).trim() }));
}
