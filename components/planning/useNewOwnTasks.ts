import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import { plannedFrom } from '#core/planning/dayPlan.ts';
import { isTaskEntry } from '#core/planning/resolvePlanItem.ts';
import type { Task } from '#core/records/task.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { addMissing } from '#core/store/lists.ts';
import { StoreContext, useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { withFound } from '../tasks/people/taskPeople.ts';

/**
 * Brings new tasks into a list of the person's own without loading that anew: those that a colleague has put them on, and
 * those that another machine has put on their plan. What the plan named before, and the list doesn't know, is done or gone.
 * `isKnown` is left out until the list is there.
 */
export function useNewOwnTasks(
  list: 'tasks' | 'todayTasks',
  isKnown: ((taskId: Task['id']) => boolean) | undefined,
): void {
  const store = useContext(StoreContext)!;
  const today = useToday();
  const planned = useSelect('planner', (planner) => planner && plannedFrom(today, planner.plan));
  const before = useRef(planned);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);

  const load = async (id: Task['id'], isPlanned: boolean) => {
    const people = store.now().taskUsers;
    const answer = await getTaskQuick(id);
    if (!answer.success) return;
    const { task, task_users = [] } = answer;
    if (task.deleted_at || isDoneStatus(task.status, store.now().statusLists)) return;
    if (!isPlanned && !task_users.some(({ company_user_id }) => sameId(company_user_id, me))) return;
    store.batch(() => {
      store.setItemFn('taskUsers', (rows) => withFound(rows, people, [{ id, task_users }]));
      store.setItemFn(list, (tasks: readonly Task[]) => addMissing(tasks, [task]));
    });
  };
  const take = useEffectEvent(() => {
    const former = before.current;
    before.current = planned;
    if (!former || !planned || !isKnown) return;
    const isNew = (id: string) => isTaskEntry(id) && !former.has(id) && !isKnown(id);
    void withFewAtOnce([...planned].filter(isNew), (id) => load(id, true));
  });
  useEffect(() => take(), [planned]);
  useStoreEvent('newTask', ({ taskId }) => void (isKnown && !isKnown(taskId) && load(taskId, false)));
}
