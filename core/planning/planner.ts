import { oncePerMoment } from '../lib/oncePerMoment.ts';
import type { DayBlocks, DayPlan, PlannedByOther, PlannedLead, TimeBlock } from '../records/planning.ts';
import type { ServiceResult } from '../records/result.ts';
import { getPlanner, savePlan, savePlanBlocks } from '../services/planner.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import { unsentRecords } from '../session/unsentRecords.ts';
import type { AppStore } from '../store/createAppStore.ts';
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
  readonly unsavedBlocks: DayBlocks;
}

type Loaded = Extract<Awaited<ReturnType<typeof getPlanner>>, { readonly success: true }>;
type Saved = ServiceResult<object>;

/** Requests of this machine's windows follow one another: a load never gives a plan older than the last move. */
const TURN = 'planner';

/** Blocks by their day until the server has them: people write on them, and the page may be closed before. */
const leftBlocks = unsentRecords<readonly TimeBlock[]>('timeBlocks');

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
  const answer = await inOwnTurn(TURN, async () => {
    const loaded = await getPlanner();
    if (loaded.success) take(store, loaded);
    return loaded;
  });
  if (answer.success) {
    void saveSteps(store);
    void saveBlocks(store);
    void leftMoves.sendLeft((id, { from, to }) => sendLeftMove(store, moveFrom(id, from, to)));
    void leftBlocks.sendLeft((date, blocks) => changeBlocks(store, date, blocks));
  }
  return answer;
});

function take(store: AppStore, { plan, blocks, others, leads }: Loaded): void {
  store.setItemFn('planner', (now) => {
    const unsavedSteps = now?.unsavedSteps ?? [];
    const unsavedBlocks = now?.unsavedBlocks ?? {};
    return {
      plan: afterSteps(plan, unsavedSteps),
      blocks: { ...blocks, ...unsavedBlocks },
      others: others ?? {},
      leads,
      unsavedSteps,
      unsavedBlocks,
    };
  });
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

/** Changes the blocks of a day, in the same way. Of several changes under way only the newest is sent. */
export async function changeBlocks(
  store: AppStore,
  date: string,
  blocks: readonly TimeBlock[],
): Promise<Saved | undefined> {
  const { planner } = store.now();
  if (!planner) return undefined;
  const unsavedBlocks = { ...planner.unsavedBlocks, [date]: blocks };
  store.setItem('planner', { ...planner, blocks: { ...planner.blocks, [date]: blocks }, unsavedBlocks });
  leftBlocks.keep(date, blocks, blocks.flatMap(({ label }) => label || []).join(', '));
  return saveBlocks(store);
}

export const saveSteps = oneAtATime(
  (store) => store.now().planner?.unsavedSteps ?? [],
  async (store) => {
    const newest = await getPlanner();
    if (!newest.success) return newest;
    take(store, newest);
    const steps = store.now().planner?.unsavedSteps ?? [];
    const answer = await savePlan(afterSteps(newest.plan, steps));
    if (answer.success) {
      store.setItemFn(
        'planner',
        (now) => now && { ...now, unsavedSteps: now.unsavedSteps.filter((step) => !steps.includes(step)) },
      );
      const unsaved = new Set(store.now().planner?.unsavedSteps.map(({ entryId }) => entryId));
      for (const { entryId } of steps) if (!unsaved.has(entryId)) leftMoves.remove(entryId);
    }
    return answer;
  },
);

const saveBlocks = oneAtATime(
  (store) => Object.values(store.now().planner?.unsavedBlocks ?? {}),
  async (store) => {
    let failure: Saved | undefined;
    for (const [date, blocks] of Object.entries(store.now().planner?.unsavedBlocks ?? {})) {
      const answer = await savePlanBlocks(date, blocks);
      if (answer.success) noteSaved(store, date, blocks);
      else failure ??= answer;
    }
    return failure ?? { success: true };
  },
);

function noteSaved(store: AppStore, date: string, blocks: readonly TimeBlock[]): void {
  store.setItemFn('planner', (now) => {
    if (now?.unsavedBlocks[date] !== blocks) return now; // changed meanwhile, so that it goes out again
    const { [date]: _saved, ...unsavedBlocks } = now.unsavedBlocks;
    return { ...now, unsavedBlocks };
  });
  if (!store.now().planner?.unsavedBlocks[date]) leftBlocks.remove(date);
}

/** Sends until the server has everything, or has refused all that there is. */
function oneAtATime(unsavedIn: (store: AppStore) => readonly unknown[], send: (store: AppStore) => Promise<Saved>) {
  const running = new WeakSet<AppStore>();
  return async (store: AppStore): Promise<Saved | undefined> => {
    if (running.has(store)) return undefined;
    running.add(store);
    try {
      let answer: Saved | undefined;
      let refused: readonly unknown[] = [];
      while (unsavedIn(store).some((each) => !refused.includes(each))) {
        const tried = unsavedIn(store);
        answer = await inOwnTurn(TURN, () => send(store));
        if (!answer.success) refused = tried;
      }
      return answer;
    } finally {
      running.delete(store);
    }
  };
}
