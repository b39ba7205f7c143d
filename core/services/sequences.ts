import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type Cadence,
  type CadenceStep,
  cadence,
  type DroppedStep,
  droppedStep,
  type DueStep,
  dueStep,
  type Lead,
  type LeadChannel,
  type LeadOutcome,
  type LeadWorkDay,
  leadWorkDay,
  type ReplyScore,
  replyScore,
} from '../records/lead.ts';
import { answer, list, maybe, record } from '../records/record.ts';

/** A step as it is saved; a new one has no id yet. */
export interface EditedStep extends Omit<CadenceStep, 'id'> {
  readonly id?: CadenceStep['id'];
}

/** What is to be done for which lead. */
export interface DueSteps {
  /** Of one lead the next one comes first. */
  readonly due: readonly DueStep[];
  readonly counts?: DueCounts | null;
  readonly score?: ReplyScore | null;
  /** Of the last days, the latest last. */
  readonly activity?: readonly LeadWorkDay[];
  readonly dropped?: readonly DroppedStep[];
}

export interface DueCounts {
  readonly overdue: number;
  /** All that is to be done today, with what is overdue. */
  readonly today: number;
  readonly upcoming: number;
}

const dueSteps = answer<DueSteps>({
  due: list(dueStep),
  counts: maybe(record<DueCounts>({ overdue: 0, today: 0, upcoming: 0 })),
  score: maybe(replyScore),
  activity: maybe(list(leadWorkDay)),
  dropped: maybe(list(droppedStep)),
});

export function listDueSteps(signal?: AbortSignal) {
  return api.expecting(dueSteps).get('crm/due', {}, signal);
}

/** Notes what came of a step; `channel` is the one that was used in the end. */
export function logDueStep(
  stepId: CadenceStep['id'],
  outcome: LeadOutcome,
  leadId: Lead['id'],
  note: string,
  channel: LeadChannel,
) {
  const sent = { lead_id: leadId, ...(note && { note }), channel };
  return api.post(apiPath`crm/due/${stepId}/${outcome}`, sent, jsonBody);
}

export function listCadences(signal?: AbortSignal) {
  return api.expecting({ cadences: list(cadence) }).get('crm/cadences', {}, signal);
}

export function createCadence(name: string) {
  return api.expecting({ cadence }).post('crm/cadences', { name }, jsonBody);
}

export function updateCadence(id: Cadence['id'], changes: Partial<Pick<Cadence, 'name' | 'sends_automatically'>>) {
  return api.put(apiPath`crm/cadences/${id}`, changes, jsonBody);
}

/** `detached`: how many leads were taken off it. */
export function deleteCadence(id: Cadence['id']) {
  return api.expecting<{ detached: number }>({ detached: 0 }).delete(apiPath`crm/cadences/${id}`);
}

/** Saves all steps of a sequence: one that is left out is gone. */
export function saveCadenceSteps(id: Cadence['id'], steps: readonly EditedStep[]) {
  return api.put(apiPath`crm/cadences/${id}/steps`, { steps }, jsonBody);
}

/** Changes the message of one step, for every lead. */
export function saveCadenceStepBody(stepId: CadenceStep['id'], body: string) {
  return api.put(apiPath`crm/cadences/steps/${stepId}`, { body }, jsonBody);
}
