import { createOnce } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { CadenceStep, Lead, LeadChannel, LeadOutcome } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { logLeadActivity } from '#core/services/leads.ts';
import { type DueSteps, listDueSteps, logDueStep } from '#core/services/sequences.ts';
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

const keyOf = ({ about, leadId, stepId }: StepLog) => `${about} ${leadId} ${stepId}`;

/** As `logStepOnce`. Of a step that a colleague has logged meanwhile, the server would take no note: it goes beside it. */
export async function logNotedStep(log: StepLog): Promise<ServiceResult<object>> {
  const now = log.note && !sent.has(keyOf(log)) ? await listDueSteps(new AbortController().signal) : undefined;
  return now?.success && !isAsked(now, log) ? logNote(log) : logStepOnce(log);
}

/** Notes what came of a step, once: before another try it asks whether the server still waits for that. */
export async function logStepOnce(log: StepLog): Promise<ServiceResult<object>> {
  const key = keyOf(log);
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
  const answer = await listDueSteps();
  if (!answer.success) return answer;
  if (isAsked(answer, wanted)) return undefined;
  if (!wanted.note || wanted.note === before.note) return { success: true };
  return logNote(wanted); // more was written since the step was logged
}

const isAsked = ({ due }: DueSteps, { leadId, stepId, about }: StepLog) =>
  due.some(
    ({ lead_id, step_id, confirm }) =>
      sameId(lead_id, leadId) && sameId(about === 'step' ? step_id : confirm?.step_id, stepId),
  );

const logNote = ({ leadId, note }: StepLog) =>
  logLeadActivity(leadId, { type: 'note', body: note, advance_cadence: false });
