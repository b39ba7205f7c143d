import { notify } from '../notify.ts';
import { sendLeftText } from '../session/textLocks.ts';
import { typedText } from '../session/typedText.ts';
import { partsAt } from '../session/unsentKinds.ts';
import { unsentTexts } from '../session/unsentTexts.ts';
import { failedNotes, saveExpenseNote } from './saveExpenseNote.ts';

/** Saves notes of expenses that did not get to the server and are not being typed any more. */
export async function saveLeftNotes(isLeaving: boolean): Promise<void> {
  const saves = [...unsentTexts.now().keys()].map(async (place) => {
    const [id] = partsAt('expenseNote', place) ?? [];
    if (id === undefined) return;
    const save = () => saveLeftNote(place, Number(id));
    if (isLeaving || failedNotes.has(place)) await save();
    else await sendLeftText(place, save);
  });
  await Promise.all(saves);
}

async function saveLeftNote(place: string, id: number): Promise<void> {
  const words = typedText.read(place)?.text.trim();
  const answer = await saveExpenseNote(id);
  if (answer.success || answer.status !== 404) return;
  typedText.forget(place);
  // The words stand nowhere else any more.
  if (words) notify({ kind: 'failure', text: `An expense is gone. You wrote there: “${words}”` });
}
