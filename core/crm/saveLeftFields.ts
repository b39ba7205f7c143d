/*
 * Goes through the unsent texts and saves those that belong to a lead's field with
 * `saveLeadField`, all at once. A text is given up only when the answer is a 404; after any other
 * failure it stays typed.
 */
import { notify } from '../notify.ts';
import type { Lead } from '../records/lead.ts';
import { sendLeftText } from '../session/textLocks.ts';
import { typedText } from '../session/typedText.ts';
import { partsAt } from '../session/unsentKinds.ts';
import { unsentTexts } from '../session/unsentTexts.ts';
import { failedFields, type LeadTextField, saveLeadField } from './saveLeadField.ts';

/** Saves what was typed of leads, did not get to the server, and is not being typed any more. */
export async function saveLeftFields(isLeaving: boolean): Promise<void> {
  const saves = [...unsentTexts.now().keys()].map(async (place) => {
    const [id, field] = partsAt('leadField', place) ?? [];
    if (id === undefined) return;
    const save = () => saveLeft(place, Number(id), field as LeadTextField);
    // A field whose last save failed goes straight to `saveLeft`, without `sendLeftText`.
    if (isLeaving || failedFields.has(place)) await save();
    else await sendLeftText(place, save);
  });
  await Promise.all(saves);
}

async function saveLeft(place: string, id: Lead['id'], field: LeadTextField): Promise<void> {
  // The text may be gone since the places were listed.
  if (!typedText.read(place)) return;
  const answer = await saveLeadField(id, field);
  if (answer.success || Number(answer.status) !== 404) return;
  // Read before `forget`, which drops it; blanks alone give no notice.
  const words = typedText.read(place)?.text.trim();
  typedText.forget(place);
  // They stand nowhere else any more.
  if (words) notify({ kind: 'failure', text: `A lead is gone. You wrote there: “${words}”`, stays: true });
}
