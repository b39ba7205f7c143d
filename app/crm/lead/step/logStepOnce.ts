import { createOnce } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { CadenceStep, Lead, LeadChannel, LeadOutcome } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { logLeadActivity } from '#core/services/leads.ts';
import { listDueSteps, logDueStep } from '#core/services/sequences.ts';
import { registerPersonalState } from '#core/session/personalState.ts';

export interface StepLog {
  readonly leadId: Lead['id'];
  readonly stepId: CadenceStep['id'];
  /** The step itself, or what came of it later: the next step asks for that. */
  readonly about: 'step' | 'result';
  readonly channel: LeadChannel;
  readonly outcome: LeadOutcome;
  readonly note: string;
}

/** What this page has sent for each step, but for what was refused: the step may still be in view when it is logged. */
const sent = new Map<string, StepLog>();
registerPersonalState(() => sent.clear());

/** Notes what came of a step, once: before another try it asks whether the server still waits for that. */
export async function logStepOnce(log: StepLog): Promise<ServiceResult<object>> {
  const key = `${log.about} ${log.leadId} ${log.stepId}`;
  const send = async ({ stepId, outcome, leadId, note, channel }: StepLog) => {
    const answer = await logDueStep(stepId, outcome, leadId, note, channel);
    if (!answer.success && !isUnanswered(answer)) sent.delete(key);
    return answer;
  };
  const logOnce = createOnce<StepLog, object>(send, findLogged, {
    now: () => sent.get(key),
    set: (now) => void (now && sent.set(key, now)),
  });
  return holdWindowFor(
    logOnce(log).then(async ({ outcome, answer }) =>
      outcome === 'unknown' && (await wasLogged(log)) ? { success: true } : answer,
    ),
  );
}

/** Whether the server has a log after all, to which it gave no answer. */
export const wasLogged = async (log: StepLog): Promise<boolean> => (await findLogged(log, log))?.success === true;

async function findLogged(before: StepLog, wanted: StepLog): Promise<ServiceResult<object> | undefined> {
  const { leadId, stepId, about } = wanted;
  const answer = await listDueSteps();
  if (!answer.success) return answer;
  const isAsked = answer.due.some(
    ({ lead_id, step_id, confirm }) =>
      sameId(lead_id, leadId) && sameId(about === 'step' ? step_id : confirm?.step_id, stepId),
  );
  if (isAsked) return undefined;
  if (!wanted.note || wanted.note === before.note) return { success: true };
  // More was written since the step was logged.
  return logLeadActivity(leadId, { type: 'note', body: wanted.note, advance_cadence: false });
}
