import { type RefObject, useState } from 'react';
import type { DueStep, LeadChannel, LeadOutcome, OpenResult } from '#core/records/lead.ts';
import { getLead } from '#core/services/leads.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { logStepOnce } from './logStepOnce.ts';
import { holdPresses } from './pressHold.ts';
import { DEAD_ENDS } from './stepChoices.ts';

/** Says what came of a step, in the way that was taken. `card` keeps the focus when the next step comes to its place. */
export function useStepLog(open: OpenLead, step: DueStep, channel: LeadChannel, card: RefObject<HTMLElement | null>) {
  const { lead, change, reload } = open;
  const [isBusy, setIsBusy] = useState(false);
  const words = useDraft(placeOf('leadWords', lead.id, `step ${step.step_id}`));
  const note = words.draft ?? '';

  const whileBusy = async (work: () => Promise<void>) => {
    setIsBusy(true);
    try {
      await work();
    } finally {
      setIsBusy(false);
    }
  };
  const goOn = () => {
    if (card.current?.contains(document.activeElement)) card.current.focus({ preventScroll: true });
    return holdPresses(reload());
  };
  const send = async (outcome: LeadOutcome, written: string) => {
    const answer = await logStepOnce({ leadId: lead.id, stepId: step.step_id, channel, outcome, note: written });
    if (answer.success) {
      words.endSaved(note);
      unsentTexts.remove(placeOf('leadMessage', lead.id, step.step_id));
    }
    return answer;
  };

  return {
    isBusy,
    note,
    typeNote: (text: string) => (text ? words.type(text) : words.end()),

    log: (outcome: LeadOutcome) =>
      whileBusy(async () => {
        const answer = await send(outcome, note.trim());
        if (!answer.success) {
          toastFailure(answer, 'Save failed');
          return reload();
        }
        toastSuccess(outcome === 'skipped' ? 'Skipped.' : 'Logged.');
        await goOn();
      }),

    /** An earlier step, whose result was open. */
    settle: (earlier: OpenResult, outcome: LeadOutcome) =>
      whileBusy(async () => {
        const log = { leadId: lead.id, stepId: earlier.step_id, channel: earlier.channel, outcome, note: '' };
        const answer = await logStepOnce(log);
        if (!answer.success) {
          toastFailure(answer, 'Save failed');
          return reload();
        }
        toastSuccess(outcome === 'replied' ? 'Noted — they replied.' : 'Noted.');
        await goOn();
      }),

    /** The channel doesn't reach this lead: its steps are left out from now on. */
    noteDeadEnd: () =>
      whileBusy(async () => {
        const { flag, note: reason, told } = DEAD_ENDS[channel]!;
        const former = lead[flag];
        if (!(await change({ [flag]: false }))) return;
        await send('skipped', note.trim() ? `${reason}. ${note.trim()}` : reason);
        toastUndoable(told, async () => {
          const now = await getLead(lead.id);
          if (!now.success) return toastFailure(now, "Couldn't save that");
          // Somebody else may have found out more since.
          if (now.lead[flag] === false && (await change({ [flag]: former }))) await reload();
        });
        await goOn();
      }),
  };
}
