import { type RefObject, useRef, useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { newestLead } from '#core/crm/newestLead.ts';
import type { DueStep, LeadChannel, LeadOutcome, OpenResult } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { logNotedStep, logStepOnce, type StepLog, wasLogged } from './logStepOnce.ts';
import { holdPresses } from './pressHold.ts';
import { writtenIn } from './sequenceRun.ts';
import { DEAD_ENDS } from './stepChoices.ts';
import type { useStepMessage } from './useStepMessage.ts';

interface StepInHand {
  readonly step: DueStep;
  /** The way that was taken. */
  readonly channel: LeadChannel;
  readonly message: Pick<ReturnType<typeof useStepMessage>, 'isOnlyHere'>;
  /** Keeps the focus when the next step comes to its place. */
  readonly card: RefObject<HTMLElement | null>;
}

/** Says what came of a step. */
export function useStepLog(open: OpenLead, { step, channel, message, card }: StepInHand) {
  const { lead, change, reload } = open;
  const [isBusy, setIsBusy] = useState(false);
  const words = useDraft(placeOf('leadWords', lead.id, `step ${step.step_id}`));
  const note = words.draft ?? '';
  /** The server may have it; `note` is how it was typed. */
  const unanswered = useRef<{ readonly log: StepLog; readonly note: string }>(undefined);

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
  const end = (answer: ServiceResult<object>, told: string) => {
    if (answer.success) {
      toastSuccess(told);
      return goOn();
    }
    toastFailure(answer, 'Save failed');
    return reload();
  };
  /** What was typed since then stays. */
  const forget = (sentNote: string) => {
    words.endSaved(sentNote);
    unsentTexts.remove(placeOf('leadMessage', lead.id, step.step_id));
  };
  /** Whether the step may be left out: a message that was written for it goes with it. */
  const maySkip = async () =>
    !message.isOnlyHere ||
    confirmed({
      title: 'Skip this step?',
      message: 'The message that you have edited for this lead will be gone.',
      confirmLabel: 'Skip',
    });
  const send = async (outcome: LeadOutcome, written: string, logOnce = logStepOnce) => {
    const log = { leadId: lead.id, stepId: step.step_id, about: 'step', channel, outcome, note: written } as const;
    words.sent.set(written); // the page may end before the answer comes
    const answer = await logOnce(log);
    unanswered.current = !answer.success && isUnanswered(answer) ? { log, note } : undefined;
    if (answer.success) forget(note);
    return answer;
  };
  useReconnect(async () => {
    const before = unanswered.current;
    if (!before || !(await wasLogged(before.log))) return;
    forget(before.note);
    toastSuccess('Logged.');
  });

  return {
    isBusy,
    note,
    typeNote: (text: string) => (text ? words.type(text, undefined, writtenIn(lead)) : words.end()),

    log: (outcome: LeadOutcome) =>
      whileBusy(async () => {
        if (outcome === 'skipped' && !(await maySkip())) return;
        await end(await send(outcome, note.trim(), logNotedStep), outcome === 'skipped' ? 'Skipped.' : 'Logged.');
      }),

    /** Says what came of an earlier step. */
    settle: ({ step_id: stepId, channel: taken }: OpenResult, outcome: LeadOutcome) =>
      whileBusy(async () => {
        const log = { leadId: lead.id, stepId, about: 'result', channel: taken, outcome, note: '' } as const;
        await end(await logStepOnce(log), outcome === 'replied' ? 'Noted — they replied.' : 'Noted.');
      }),

    /** The channel doesn't reach this lead: its steps are left out from now on. */
    noteDeadEnd: () =>
      whileBusy(async () => {
        if (!(await maySkip())) return;
        const { flag, note: reason, told } = DEAD_ENDS[channel]!;
        const former = lead[flag];
        if (!(await change({ [flag]: false }))) return;
        await send('skipped', note.trim() ? `${reason}. ${note.trim()}` : reason);
        toastUndoable(told, async () => {
          const now = await newestLead(lead.id);
          if (!now.success) return toastFailure(now, "Couldn't save that");
          // Somebody else may have found out more since.
          if (now.lead[flag] === false && (await change({ [flag]: former }))) await reload();
        });
        await goOn();
      }),
  };
}
