import { sendLeftText } from '../session/textLocks.ts';
import { partsAt } from '../session/unsentKinds.ts';
import { unsentTexts } from '../session/unsentTexts.ts';
import { dropGoneNote } from './dropGoneNote.ts';
import { failedNotes, saveExpenseNote } from './saveExpenseNote.ts';

/** Saves notes of expenses that did not get to the server and are not being typed any more. */
export async function saveLeftNotes(isLeaving: boolean): Promise<void> {
  const saves = [...unsentTexts.now().keys()].map(async (place) => {
    const [id] = partsAt('expenseNote', place) ?? [];
    if (id === undefined) return;
    const save = async () => void dropGoneNote(Number(id), await saveExpenseNote(Number(id)));
    if (isLeaving || failedNotes.has(place)) await save();
    else await sendLeftText(place, save);
  });
  await Promise.all(saves);
}
