import { useContext } from 'react';
import { changeMany, type Refusals } from '#core/api/changeMany.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { counted } from '#core/lib/counted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { leavingPlan } from '#core/planning/leavingPlan.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { putOnTasks } from '../people/assignMany.ts';
import { peopleOn } from '../people/taskPeople.ts';
import { beginOwnStep } from '../undo/beginOwnStep.ts';

const NOT_ASSIGNED = ownRefusal('You are not assigned to this task');

/**
 * Puts many tasks on the person's own plan for a day, or takes them off it, and offers to undo that: only who is on a task
 * can plan it. `say` tells what was done with "3 tasks".
 */
export function usePlanTasks() {
  const store = useContext(StoreContext)!;
  const me = store.now().userData!.companyUser.id;
  const ownRow = (id: Task['id']) => peopleOn(id, store.now().taskUsers).find((row) => sameId(row.company_user_id, me));

  /** Writes the days of own rows at once, since every row on the screen looks at that list. */
  const write = (days: ReadonlyMap<TaskUser['id'], string | null>) =>
    store.setItemFn('taskUsers', (rows) =>
      rows.map((row) => {
        const day = days.get(row.id);
        return day === undefined ? row : { ...row, next_work_day: day };
      }),
    );

  return async (ids: readonly Task['id'][], day: string | null, say: (tasks: string) => string): Promise<Refusals> => {
    const offerUndo = beginOwnStep(store, ids);
    const strangers = day ? ids.filter((id) => !ownRow(id)) : [];
    const notJoined = new Map(await putOnTasks(store, strangers, [me]));
    for (const id of strangers) if (!notJoined.has(id) && !ownRow(id)) notJoined.set(id, NOT_ASSIGNED);
    const rows = new Map(ids.flatMap((id) => ownRow(id) ?? []).map((row) => [row.task_id, row]));
    const outdated = [...rows.values()].filter((row) => row.next_work_day !== day);
    write(new Map(outdated.map((row) => [row.id, day])));
    const refusals = await changeMany(
      outdated.map((row) => row.task_id),
      {
        alone: (id) => leavingPlan(store, id, day, () => setTaskNextWorkDay(rows.get(id)!.id, day)),
      },
    );
    const refused = [...refusals.keys()].filter((id) => ownRow(id)?.next_work_day === day); // the others have a newer one
    write(new Map(refused.map((id) => [rows.get(id)!.id, rows.get(id)!.next_work_day])));
    const done = say(counted(rows.size - refusals.size, 'task'));
    if (rows.size > refusals.size) offerUndo(notJoined, () => done);
    else if (refusals.size + notJoined.size === 0) toastSuccess(done);
    return new Map([...notJoined, ...refusals]);
  };
}
