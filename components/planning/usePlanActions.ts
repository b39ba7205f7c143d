import { useContext, useMemo } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { dayIn } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { changeBlock } from '#core/planning/changeBlock.ts';
import { moveFrom, placeOf, type PlanStep, putOnDay, takeOff } from '#core/planning/dayPlan.ts';
import { changePlan, saveSteps, showStep } from '#core/planning/planner.ts';
import type { BlockEdit } from '#core/planning/replaceBlock.ts';
import { isTaskEntry } from '#core/planning/resolvePlanItem.ts';
import { ownDays, withOwnDays } from '#core/planning/withOwnDays.ts';
import type { PlanEntry } from '#core/records/planning.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { markTask, ownRowOf, planTask, putOffTask } from '#core/tasks/ownMarks.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

const PLAN_NOT_SAVED = "Couldn't save your plan — that move may not be there when you come back.";
const NOT_MOVED = "That task couldn't be moved. Try again in a moment.";

export type PlanActions = ReturnType<typeof planActions>;

/** What people do with the entries of their plan. Days are "YYYY-MM-DD". */
export function usePlanActions(): PlanActions {
  const store = useContext(StoreContext)!;
  return useMemo(() => planActions(store), [store]);
}

function planActions(store: AppStore) {
  const tell = async (saving: Promise<ServiceResult<object> | undefined>) => {
    const answer = await holdWindowFor(saving);
    if (answer && !answer.success) toastFailure({ ...answer, message: undefined }, PLAN_NOT_SAVED);
  };

  /**
   * Shows a step with the day of its task. It is saved once the server has taken that day, and alone goes back when that
   * is refused. Without an answer it stays as other steps do: the server may have the day, and the page may be closing.
   */
  const withDay = async (step: PlanStep, back: PlanStep, setDay: () => Promise<ServiceResult<object>>) => {
    showStep(store, step);
    const answer = await holdWindowFor(setDay());
    if (answer.success || isUnanswered(answer)) return tell(saveSteps(store));
    toastFailure(answer, NOT_MOVED);
    showStep(store, back);
    await saveSteps(store);
  };

  /** What stands on a day, in the order in which people see it. */
  const shownOn = (day: string): readonly PlanEntry[] => {
    const { planner, taskUsers, userData } = store.now();
    return withOwnDays(dayIn(0), planner?.plan ?? {}, ownDays(taskUsers, userData?.companyUser.id))[day] ?? [];
  };

  /** Puts an entry before another one of a day, else last. `hasDay`: its task has that day already. */
  const put = async (id: string, day: string, before: string | undefined, hasDay: boolean): Promise<void> => {
    const { planner } = store.now();
    if (!planner) return;
    const shown = shownOn(day);
    const at = shown.findIndex((entry) => entry.id === before);
    // Tasks that stand there without the plan get their place in it, or they would not stay before this one.
    for (const other of shown.slice(0, at < 0 ? shown.length : at)) {
      if (other.id !== id && placeOf(other.id, planner.plan)?.day !== day) showStep(store, putOnDay(other.id, day));
    }
    const step = putOnDay(id, day, before);
    if (isTaskEntry(id) && !hasDay) {
      await withDay(step, moveFrom(id, day, placeOf(id, planner.plan)), () => planTask(store, id, day));
    } else {
      showStep(store, step);
      await tell(saveSteps(store));
    }
  };

  return {
    /** Puts an entry at the end of a day. `from` is the day that it comes from, if any. */
    async move(id: string, from: string | undefined, to: string): Promise<void> {
      if (from !== to) await put(id, to, undefined, false);
    },

    /** Takes an entry off a day, also where its task stands there by its own day alone. */
    async remove(day: string, id: string): Promise<void> {
      const { planner } = store.now();
      if (!planner) return;
      const place = placeOf(id, planner.plan);
      const step = takeOff(id, place?.day ?? day);
      const row = isTaskEntry(id) ? ownRowOf(store, id) : undefined;
      if (row?.next_work_day) {
        await withDay(step, moveFrom(id, undefined, place), () => markTask(store, row, 'next_work_day', null));
      } else await tell(changePlan(store, step));
    },

    /** Puts an entry before another one of a day, else last. A task that comes from elsewhere gets that day. */
    async reorder(day: string, id: string, before: string | undefined): Promise<void> {
      const isThere = shownOn(day).some((entry) => entry.id === id);
      if (id !== before) await put(id, day, before, isThere);
    },

    /** Takes the day off a task that stands on none of the plan. */
    async backToPool(taskId: string): Promise<void> {
      const row = ownRowOf(store, taskId);
      if (!row) return;
      const answer = await holdWindowFor(markTask(store, row, 'next_work_day', null));
      if (!answer.success) toastFailure(answer, NOT_MOVED);
    },

    /** Sets the day on which the person goes on with a task, without an entry of the plan. */
    async planFor(taskId: string, day: string): Promise<void> {
      const answer = await holdWindowFor(planTask(store, taskId, day));
      if (!answer.success) toastFailure(answer, 'Failed to snooze task');
    },

    /** Hides a task until a day. */
    async snoozeUntil(taskId: string, day: string): Promise<void> {
      const answer = await holdWindowFor(putOffTask(store, taskId, day));
      if (!answer.success) toastFailure(answer, 'Failed to snooze task');
    },

    changeBlock: (day: string, edit: BlockEdit): Promise<void> => holdWindowFor(changeBlock(store, day, edit)),
  };
}
