import { notify } from '../notify.ts';
import type { Expense } from '../records/expense.ts';
import type { ServiceResult } from '../records/result.ts';
import { typedText } from '../session/typedText.ts';
import { isGone } from './isGone.ts';
import { placeOfNote } from './saveExpenseNote.ts';

/** For a note that could not be saved since its expense is gone: its words are told, and stand nowhere else any more. */
export function dropGoneNote(id: Expense['id'], answer: ServiceResult<object>): boolean {
  if (!isGone(answer)) return false;
  const place = placeOfNote(id);
  const words = typedText.read(place)?.text.trim();
  typedText.forget(place);
  if (words) notify({ kind: 'failure', text: `An expense is gone. You wrote there: “${words}”`, stays: true });
  return true;
}
