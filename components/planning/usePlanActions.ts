import { useContext, useMemo } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { dayIn, daysUntil, readDay } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { changeBlock } from '#core/planning/changeBlock.ts';
import { moveBack, moveFrom, placeOf, type PlanStep, putOnDay, takeOff } from '#core/planning/dayPlan.ts';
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
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { beginOwnStep } from '../tasks/undo/beginOwnStep.ts';

const PLAN_NOT_SAVED = "Couldn't save your plan — that move may not be there when you come back.";
const NOT_MOVED = "That task couldn't be moved. Try again in a moment.";

/** The planner has two weeks in view: who chose a later day by mistake wouldn't know where to look. */
const isOutOfView = (day: string) => (daysUntil(day) ?? 0) >= 14;

const nameOf = (day: string) => (day === dayIn(0) ? 'Today' : readDay(day)!.format('MMM D'));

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
   * Says whether it stays.
   */
  const withDay = async (step: PlanStep, back: PlanStep, setDay: () => Promise<ServiceResult<object>>) => {
    showStep(store, step);
    const answer = await holdWindowFor(setDay());
    if (answer.success || isUnanswered(answer)) {
      void tell(saveSteps(store));
      return true;
    }
    toastFailure(answer, NOT_MOVED);
    showStep(store, back);
    await saveSteps(store);
    return false;
  };

  /**
   * Notes where an entry stands. What it returns offers to put it back there, with the own day of its task, as long as it
   * stands on the `day` to which it was moved, or still on none.
   */
  const beginMove = (id: string) => {
    const former = store.now().planner?.plan ?? {};
    const ownRow = () => (isTaskEntry(id) ? ownRowOf(store, id) : undefined);
    const formerDay = ownRow()?.next_work_day ?? null;
    return (message: string, day?: string) =>
      toastUndoable(message, async () => {
        const row = ownRow();
        if (!row || row.next_work_day === formerDay) return tell(changePlan(store, moveBack(id, day, former)));
        if (row.next_work_day !== (day ?? null)) return undefined; // it has been planned anew
        const answer = await holdWindowFor(markTask(store, row, 'next_work_day', formerDay, former));
        return answer.success || toastFailure(answer, NOT_MOVED);
      });
  };

  /** What stands on a day, in the order in which people see it. */
  const shownOn = (day: string): readonly PlanEntry[] => {
    const { planner, taskUsers, userData } = store.now();
    return withOwnDays(dayIn(0), planner?.plan ?? {}, ownDays(taskUsers, userData?.companyUser.id))[day] ?? [];
  };

  /** Puts an entry before another one of a day, else last. `hasDay`: its task has that day already. Says whether it did. */
  const put = async (id: string, day: string, before: string | undefined, hasDay: boolean): Promise<boolean> => {
    const { planner } = store.now();
    if (!planner) return false;
    const shown = shownOn(day);
    const at = shown.findIndex((entry) => entry.id === before);
    // Tasks that stand there without the plan get their place in it, or they would not stay before this one.
    for (const other of shown.slice(0, at < 0 ? shown.length : at)) {
      if (other.id !== id && placeOf(other.id, planner.plan)?.day !== day) showStep(store, putOnDay(other.id, day));
    }
    const step = putOnDay(id, day, before);
    if (isTaskEntry(id) && !hasDay) {
      return withDay(step, moveFrom(id, day, placeOf(id, planner.plan)), () => planTask(store, id, day));
    }
    showStep(store, step);
    await tell(saveSteps(store));
    return true;
  };

  return {
    /** Puts an entry at the end of a day. `from` is the day that it comes from, if any. */
    async move(id: string, from: string | undefined, to: string): Promise<void> {
      if (from === to) return;
      const offerUndo = beginMove(id);
      if ((await put(id, to, undefined, false)) && isOutOfView(to)) offerUndo(`Moved to ${nameOf(to)}`, to);
    },

    /** Takes an entry off a day, also where its task stands there by its own day alone. */
    async remove(day: string, id: string): Promise<void> {
      const { planner } = store.now();
      if (!planner) return;
      const place = placeOf(id, planner.plan);
      const step = takeOff(id, place?.day ?? day);
      const offerUndo = beginMove(id);
      const row = isTaskEntry(id) ? ownRowOf(store, id) : undefined;
      const setDay = () => markTask(store, row!, 'next_work_day', null);
      if (!row?.next_work_day) void tell(changePlan(store, step));
      else if (!(await withDay(step, moveFrom(id, undefined, place), setDay))) return;
      offerUndo(`Removed from ${nameOf(day)}`);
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
      const offerUndo = beginOwnStep(store, [taskId]);
      const formerDay = ownRowOf(store, taskId)?.next_work_day;
      const answer = await holdWindowFor(planTask(store, taskId, day));
      if (!answer.success) return toastFailure(answer, 'Failed to snooze task');
      const isDayLost = formerDay !== day && (daysUntil(formerDay) ?? 0) > 0;
      if (isDayLost || isOutOfView(day)) offerUndo(new Map(), () => `Planned for ${nameOf(day)}`);
    },

    /** Hides a task until a day. */
    async snoozeUntil(taskId: string, day: string): Promise<void> {
      const offerUndo = beginOwnStep(store, [taskId]);
      const answer = await holdWindowFor(putOffTask(store, taskId, day));
      if (!answer.success) toastFailure(answer, 'Failed to snooze task');
      else offerUndo(new Map(), () => `Snoozed until ${nameOf(day)}`);
    },

    changeBlock: (day: string, edit: BlockEdit): Promise<void> => holdWindowFor(changeBlock(store, day, edit)),
  };
}
