import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import {
  type DayBlocks,
  dayBlocks,
  type DayPlan,
  dayPlan,
  type PlannedByOther,
  plannedByOther,
  type PlannedLead,
  plannedLead,
  type TimeBlock,
} from '../records/planning.ts';
import { answer, byKey, list, maybe } from '../records/record.ts';

interface Planned {
  readonly plan: DayPlan;
  readonly blocks: DayBlocks;
  /** Plan entry id to who else means to work on it. */
  readonly others?: Readonly<Record<string, readonly PlannedByOther[]>> | null;
  readonly leads: readonly PlannedLead[];
}

// Without its plan or its blocks it is no answer: both go back whole, and an empty one would delete the person's week.
const planned = answer<Planned>({
  plan: dayPlan,
  blocks: dayBlocks,
  others: maybe(byKey(list(plannedByOther))),
  leads: maybe(list(plannedLead)),
});

/** What the person means to do on which day. */
export const getPlanner = (signal?: AbortSignal) => api.expecting(planned).get('planner', {}, signal);

/** Replaces the whole plan. */
export const savePlan = (plan: DayPlan) => api.put('planner/plan', { plan }, jsonBody);

/** Replaces all blocks of a day. */
export const savePlanBlocks = (date: string, blocks: readonly TimeBlock[]) =>
  api.put('planner/blocks', { date, blocks }, jsonBody);
