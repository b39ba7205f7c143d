import { useContext, useMemo } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { changeBlock } from '#core/planning/changeBlock.ts';
import { moveFrom, placeOf, type PlanStep, putOnDay, takeOff } from '#core/planning/dayPlan.ts';
import { changePlan, saveSteps, showStep } from '#core/planning/planner.ts';
import type { BlockEdit } from '#core/planning/replaceBlock.ts';
import { isTaskEntry } from '#core/planning/resolvePlanItem.ts';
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

  return {
    /** Puts an entry at the end of a day. `from` is the day that it comes from, if any. */
    async move(id: string, from: string | undefined, to: string): Promise<void> {
      const { planner } = store.now();
      if (!planner || from === to) return;
      const step = putOnDay(id, to);
      if (isTaskEntry(id))
        await withDay(step, moveFrom(id, to, placeOf(id, planner.plan)), () => planTask(store, id, to));
      else await tell(changePlan(store, step));
    },

    async remove(day: string, id: string): Promise<void> {
      const { planner } = store.now();
      if (!planner) return;
      const step = takeOff(id, day);
      const row = isTaskEntry(id) ? ownRowOf(store, id) : undefined;
      if (row?.next_work_day) {
        await withDay(step, moveFrom(id, undefined, placeOf(id, planner.plan)), () =>
          markTask(store, row, 'next_work_day', null),
        );
      } else await tell(changePlan(store, step));
    },

    /** Puts an entry before another one of a day, else last. The day on which its task is worked on stays. */
    async reorder(day: string, id: string, before: string | undefined): Promise<void> {
      if (id !== before) await tell(changePlan(store, putOnDay(id, day, before)));
    },

    /** Takes the day off a task that stands on none of the plan. */
    async backToPool(taskId: string): Promise<void> {
      const row = ownRowOf(store, taskId);
      if (!row) return;
      const answer = await holdWindowFor(markTask(store, row, 'next_work_day', null));
      if (!answer.success) toastFailure(answer, NOT_MOVED);
    },

    /** Sets the day on which the person goes on with a task. The plan's own days stay as they are. */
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
