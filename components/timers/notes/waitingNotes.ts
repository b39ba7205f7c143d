import type { Timer } from '#core/records/timer.ts';
import type { EditedTimer } from '#core/services/timers.ts';
import { noteText } from './noteText.ts';

/**
 * Has a line added to a timer's notes by the next request for it that succeeds. Until then it stays on this machine,
 * whatever becomes of the connection or the page.
 */
export function addToNotes(id: Timer['id'], line: string): void {
  keep(id, `${waitingFor(id)}\n${line}`);
}

/** Sends a timer with the lines that wait for its notes. */
export async function sendWithNotes<Answer extends { readonly success: boolean }>(
  timer: EditedTimer,
  request: (timer: EditedTimer) => Promise<Answer>,
): Promise<Answer> {
  const waiting = waitingFor(timer.id);
  if (!waiting) return request(timer);
  // As text: behind markup a typed "List<String>" would be read as markup as well.
  const answer = await request({ ...timer, notes: (noteText(timer.notes) + waiting).trim() });
  // More may have come meanwhile.
  if (answer.success) keep(timer.id, waitingFor(timer.id).slice(waiting.length));
  return answer;
}

const storedAs = (id: Timer['id']) => `timer-notes-${id}`;

/** Each line with a line break before it. */
function waitingFor(id: Timer['id']): string {
  return localStorage.getItem(storedAs(id)) ?? '';
}

function keep(id: Timer['id'], lines: string): void {
  try {
    if (lines) localStorage.setItem(storedAs(id), lines);
    else localStorage.removeItem(storedAs(id));
  } catch (error) {
    console.error('[Timer] Lines for the notes could not be kept:', lines, error); // the storage is full
  }
}
