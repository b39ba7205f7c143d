/*
 * Fetches one timer, holds its form as a draft and saves what differs from the fields as first
 * filled. Saving runs from the check of the fields through the question about the invoice number
 * to the request, and each of these can end it with a refusal. The final changes are worked out
 * late, against the newest timer, so that time and notes that arrived meanwhile are kept.
 */
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { findErrors } from '../form/timerErrors.ts';
import { TIMER_PARTS } from '../form/timerParts.ts';
import { useNumberGuard } from '../form/useNumberGuard.ts';
import { mergeNote } from '../notes/mergeNote.ts';
import { noteText } from '../notes/noteText.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { type FetchedTimer, secondsAdded } from './fetchedTimer.ts';
import { timerChanges, type TimerFields, toTimerFields } from './timerFields.ts';

/**
 * The baseline: errors, changes, the merge of notes and isChanged all compare with these fields,
 * so they must stay as they were while the person types.
 */
interface Loaded extends FetchedTimer {
  /** The fields as they were filled. */
  readonly shown: TimerFields;
}

const PARTS: readonly FormPart<TimerFields>[] = [
  {
    label: 'Project and task',
    fields: ['client_id', 'project_id', 'task_id', 'task_title'],
    words: ({ task_title }) => task_title ?? '',
  },
  { label: 'Contract', fields: ['contract_id'] },
  ...TIMER_PARTS,
];

/** A timer fetched for its form, and what the person makes of it there. */
export function useEditedTimer(id: Timer['id'], onSaved: (timer: Timer) => void) {
  const { getCurrentContext } = useAppContext();
  const { save } = useTimerActions();
  const askForInvoice = useNumberGuard();

  const {
    data: loaded,
    failure,
    reload,
    change: changeLoaded,
  } = useRequest(`timer ${id}`, async (signal): Promise<ServiceResult<Loaded>> => {
    const [answer, timers] = await Promise.all([getTimer(id, signal), getCurrentContext('timers')]);
    if (!answer.success) return { ...answer, message: answer.message || "The timer couldn't be loaded." };
    const { success, message: _message, ...timer } = answer;
    // Keeps the store's own object, not a copy, since asOfNow compares by identity to see whether
    // the store has a newer one.
    return { success, timer, shown: toTimerFields(timer), stored: timers.find((one) => sameId(one.id, id)) };
  });
  const [fields, change, draft] = useFormDraft('Edit Timer', loaded?.shown, { of: id, parts: PARTS });

  return {
    loaded,
    fields,
    failure,
    reload,
    change,
    draft,
    isChanged: !isEqualObject(fields, loaded?.shown),
    async save(): Promise<Refusal | undefined> {
      if (!loaded || !fields) return undefined;
      const errors = findErrors(fields, loaded.shown);
      if (errors) return { errors };
      const edited = timerChanges(fields, loaded.shown);
      const asked = await askForInvoice(edited.invoice_id, { id, client_id: fields.client_id });
      if (asked.refusal) return asked.refusal;
      // Builds what is sent from the newest timer that save hands over. The terms from the invoice
      // question are spread last and win over the form.
      const onTop = (newest: Timer) => {
        const changes = { ...edited, ...asked.terms };
        if (typeof changes.notes === 'string') {
          const typed = { text: changes.notes, from: loaded.shown.notes };
          changes.notes = mergeNote(typed, noteText(newest.notes)); // with the lines that others have written meanwhile
        }
        // An untouched duration is not sent at all, so there is nothing to add the newer seconds
        // to.
        if (changes.duration === undefined) return changes;
        const added = secondsAdded(loaded, newest);
        const duration = changes.duration + added;
        // Noted before the answer is known, for the next attempt. Say the form was filled at 5400,
        // 5460 was typed, and the timer has run on to 5500: 100 is added and 5560 sent. If the
        // server stored that but its answer was lost, the retry meets 5560, secondsAdded gives 100
        // again and 5560 is sent once more. Without this note it would add 160 and send 5620.
        changeLoaded((now) => ({ ...now, sent: { duration, added } }));
        return { ...changes, duration };
      };
      let refusal: Refusal | undefined;
      const saved = await save(loaded.timer, onTop, (answer) => (refusal = answer));
      // The draft is forgotten only once the timer is saved. Nothing waits for tellTotal, so it
      // cannot hold up the end of the save.
      if (saved) {
        draft.forget();
        onSaved(saved);
        void asked.tellTotal();
      }
      return refusal;
    },
  };
}
