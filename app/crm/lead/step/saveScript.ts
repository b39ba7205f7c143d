/*
 * Turns a message into the script of its sequence step and offers a way back. Saving reads the
 * step anew, stops where somebody else's text would be overwritten, lets confirmMails ask, keeps
 * the text as sent and then saves it. The undo reads once more, because the script may have
 * changed again by then. Whether one lead's words suit all leads is asked by a function of its
 * own, which saveScript does not call.
 */
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { newestSequences } from '#core/crm/newestSequences.ts';
import { isSameText } from '#core/lib/isSameText.ts';
import { listed } from '#core/lib/listed.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { CadenceStep } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { saveCadenceStepBody } from '#core/services/sequences.ts';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { confirmMails } from '../../sequences/confirmMails.ts';
import type { StoredSteps } from '../../sequences/savedSteps.ts';
import { lostPlaceholders } from './lostPlaceholders.ts';

interface NewScript {
  readonly stepId: CadenceStep['id'];
  /** Where the message is kept from which it was made. */
  readonly place: string;
  /** The script that the person sees. */
  readonly shown: string;
  readonly script: string;
  /** Called with what somebody else has written meanwhile: nothing is saved then. */
  readonly onConflict: (theirs: string) => void;
  /** Called when the former script is back. */
  readonly onUndone: () => void;
}

/** Asks before every lead would get what was meant for one. */
export async function isMeantForAll(before: string, script: string): Promise<boolean> {
  // A placeholder is listed even if it still stands elsewhere: from “Hi {name}, {name}” to “Hi Bo,
  // {name}” the second {name} finds no partner, so the question is asked.
  const lost = lostPlaceholders(before, script);
  if (lost.length === 0) return true;
  return confirmed({
    title: 'Use this for every lead?',
    message: `${listed(lost)} would be gone from the script. Every lead would get these words:\n\n${script}`,
    confirmLabel: 'Use as the script',
    danger: false,
  });
}

/** Makes a message the script of its step, for every lead. */
export async function saveScript(wanted: NewScript, isAgreed = false): Promise<void> {
  const { stepId, place, shown, script, onConflict, onUndone } = wanted;
  const now = await readScript(stepId);
  if (!now.success) return toastFailure(now, "Couldn't save that");
  const isThere = isSameText(now.script, script); // after a try without an answer
  // Comes before anything is kept or saved. If the stored script is already the wanted one, no
  // other text can be lost, so the check is left out.
  if (!isThere && typedText.isOverrun(place, now.script)) return onConflict(now.script);

  const confirmFor = (stored: StoredSteps, body: string) =>
    confirmMails(
      stored,
      stored.steps.map((step) => (step.id === stepId ? { ...step, body } : step)),
    );
  const asked = isAgreed ? undefined : await confirmFor(now, script);
  // The second pass asks nothing, so this recurses once at most, but it reads the script and looks
  // for a conflict again.
  if (asked === 'agreed') return saveScript(wanted, true); // others may have changed it meanwhile
  if (asked) return toastFailure(asked, "Couldn't save that");

  unsentTexts.keep(place, { from: shown, sent: script }); // the server may have it even when no answer comes
  const answer = await holdWindowFor(saveCadenceStepBody(stepId, script));
  if (!answer.success) return toastFailure(answer, "Couldn't save that");
  // After a first try that got through, now.script is already the new text and going back to it
  // would change nothing, so the script that the person saw is taken.
  const former = isThere ? shown : now.script;
  offerUndoUntilDone({
    message: 'That is the script now.',
    failureText: 'The former script is not back.',
    // Say A was replaced by B: if A is found, it is undone already and nothing is saved; B is
    // replaced by A; a third text stays, with a message.
    async undo() {
      const latest = await readScript(stepId);
      if (!latest.success) return latest;
      const isUndone = isSameText(latest.script, former);
      if (!isUndone && !isSameText(latest.script, script)) {
        toastError('Somebody has changed the script since, so it stays.');
        return latest;
      }
      const refusal = isUndone ? undefined : await confirmFor(latest, former);
      if (refusal && refusal !== 'agreed') return refusal;
      const answered = isUndone ? latest : await saveCadenceStepBody(stepId, former);
      if (answered.success) {
        typedText.noteSent(place, former);
        onUndone();
      }
      return answered;
    },
  });
}

async function readScript(
  stepId: CadenceStep['id'],
): Promise<ServiceResult<StoredSteps & { readonly script: string }>> {
  const answer = await newestSequences();
  if (!answer.success) return answer;
  for (const sequence of answer.cadences) {
    const steps = sequence.steps ?? [];
    const step = steps.find(({ id }) => id === stepId);
    if (step) return { success: true, sequence, steps, script: step.body ?? '' };
  }
  // A sequence whose steps are null may be the one that holds the step, so the step is called gone
  // only when no list was null.
  const areRead = answer.cadences.every(({ steps }) => steps !== null);
  return ownRefusal(areRead ? 'This step is no longer in its sequence.' : "This sequence couldn't be read whole.");
}
