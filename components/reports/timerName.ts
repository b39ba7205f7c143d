import type { Timer } from '#core/records/timer.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { noteText } from '../timers/notes/noteText.ts';
import { timerSubject } from '../timers/timerSubject.ts';

/** Names a timer among others for who doesn't see its row: "timer 5: Send the pin colours". */
export function timerName(timer: Timer): string {
  if (timer.is_item) return rowLabel('item', noteText(timer.notes));
  return rowLabel(`timer ${timer.id}`, timerSubject(timer));
}
