import { oncePerMoment } from '../lib/oncePerMoment.ts';
import type { DayBlocks, DayPlan, PlannedByOther, PlannedLead } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import { getPlanner, savePlan } from '../services/planner.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import { unsentRecords } from '../session/unsentRecords.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { blockEdits, saveLeftBlocks, saveUnanswered } from './changeBlock.ts';
import { moveFrom, placeOf, type PlanPlace, type PlanStep } from './dayPlan.ts';

/** What the person means to do on which day, as every view of this page shows it. */
export interface Planner {
  readonly plan: DayPlan;
  readonly blocks: DayBlocks;
  /** Plan entry id to who else means to work on it. */
  readonly others: Readonly<Record<string, readonly PlannedByOther[]>>;
  readonly leads: readonly PlannedLead[];
  /** What of it the server doesn't have yet. */
  readonly unsavedSteps: readonly PlanStep[];
}

type Saved = ServiceResult<object>;

/** Requests of this machine's windows follow one another: a load never gives a plan older than the last move. */
const TURN = 'planner';

interface LeftMove {
  /** The day on which the server had the entry before, if any. */
  readonly from?: string | undefined;
  /** None when it was taken off. */
  readonly to?: PlanPlace | undefined;
}

/** Moves by the id of their entry until the server has them. */
const leftMoves = unsentRecords<LeftMove>('planEntry');

/** Brings the planner up to date. Own steps that the server lacks lie over its answer, and are sent once more. */
export const loadPlanner = oncePerMoment(async (store: AppStore): ReturnType<typeof getPlanner> => {
  const answer = await inOwnTurn(TURN, () => loadNewest(store));
  if (answer.success) {
    void saveSteps(store);
    void leftMoves.sendLeft((id, { from, to }) => sendLeftMove(store, moveFrom(id, from, to)));
    void saveUnanswered(store);
    void saveLeftBlocks(store);
  }
  return answer;
});

/** The plan as it is before a step that can be undone, also where the page has not loaded it. None where nobody knows it. */
export async function planBefore(store: AppStore): Promise<DayPlan | undefined> {
  const { planner } = store.now();
  if (planner) return planner.plan;
  const answer = await loadPlanner(store);
  return answer.success ? answer.plan : undefined;
}

async function loadNewest(store: AppStore): ReturnType<typeof getPlanner> {
  const withLater = blockEdits.beginLoad();
  const answer = await getPlanner();
  if (!answer.success) return answer;
  const { plan, blocks, others, leads } = answer;
  store.setItemFn('planner', (now) => {
    const unsavedSteps = now?.unsavedSteps ?? [];
    const days = Object.keys({ ...now?.blocks, ...blocks });
    return {
      plan: afterSteps(plan, unsavedSteps),
      blocks: Object.fromEntries(days.map((date) => [date, withLater(date, blocks[date] ?? [])])),
      others: others ?? {},
      leads,
      unsavedSteps,
    };
  });
  return answer;
}

const afterSteps = (plan: DayPlan, steps: readonly PlanStep[]) => steps.reduce((now, step) => step(now), plan);

/**
 * Changes the plan, at once on every view, and then on the server: as a step on the newest plan that it has, so that
 * nothing is lost which another window has changed or the server has added. A step that could not be saved stays, and
 * goes out with the next one. Resolves to the answer to whoever began the saving, so that a failure is told once; to
 * nothing for the others, and while there is no plan yet.
 */
export async function changePlan(store: AppStore, step: PlanStep): Promise<Saved | undefined> {
  return showStep(store, step) ? saveSteps(store) : undefined;
}

/** Shows a step that `saveSteps` is to send later. Says whether it changes anything. */
export function showStep(store: AppStore, step: PlanStep): boolean {
  const { planner } = store.now();
  const plan = planner && step(planner.plan);
  if (!plan || plan === planner.plan) return false;
  const { entryId } = step;
  const { from } = leftMoves.read(entryId) ?? { from: placeOf(entryId, planner.plan)?.day };
  leftMoves.keep(entryId, { from, to: placeOf(entryId, plan) }, '');
  store.setItem('planner', { ...planner, plan, unsavedSteps: [...planner.unsavedSteps, step] });
  return true;
}

/** Makes up for a move that a closed page could not save. It gives way to what has become of the entry since. */
async function sendLeftMove(store: AppStore, step: PlanStep): Promise<void> {
  if (showStep(store, step)) await saveSteps(store);
  else leftMoves.remove(step.entryId);
}

/** One at a time, until the server has all steps or has refused them. */
export async function saveSteps(store: AppStore): Promise<Saved | undefined> {
  if (saving.has(store)) return undefined;
  saving.add(store);
  try {
    let answer: Saved | undefined;
    let refused: readonly PlanStep[] = [];
    while (unsavedIn(store).some((step) => !refused.includes(step))) {
      const tried = unsavedIn(store);
      answer = await inOwnTurn(TURN, () => sendSteps(store));
      if (!answer.success) refused = tried;
    }
    return answer;
  } finally {
    saving.delete(store);
  }
}

const saving = new WeakSet<AppStore>();
const unsavedIn = (store: AppStore) => store.now().planner?.unsavedSteps ?? [];

async function sendSteps(store: AppStore): Promise<Saved> {
  const newest = await loadNewest(store);
  if (!newest.success) return newest;
  const steps = unsavedIn(store);
  const answer = await savePlan(afterSteps(newest.plan, steps));
  if (answer.success) {
    store.setItemFn(
      'planner',
      (now) => now && { ...now, unsavedSteps: now.unsavedSteps.filter((step) => !steps.includes(step)) },
    );
    const unsaved = new Set(unsavedIn(store).map(({ entryId }) => entryId));
    for (const { entryId } of steps) if (!unsaved.has(entryId)) leftMoves.remove(entryId);
  }
  return answer;
}
