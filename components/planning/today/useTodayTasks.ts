/*
 * Asks the server for the person's tasks, puts the answer into `todayTasks` of the store, and
 * builds the returned list from the store rather than from the answer. On the way out the loaded
 * tasks are joined with those of the page in view, overlaid with edits, and only then filtered, so
 * a task that is finished or deleted on either side drops out without a new request.
 */
import { useContext, useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import type { Task } from '#core/records/task.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { findById } from '#core/store/findById.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { type LoadState, useRequest } from '#ui/loading/useRequest.ts';
import { takePeople } from '../../tasks/people/takePeople.ts';
import { useNewOwnTasks } from '../useNewOwnTasks.ts';

/** More than anybody has. */
const ALL = 5000;

/**
 * The person's open tasks, whichever page is in view. What is done on that page shows here at once: the tasks that it
 * lists count as well, and are newer.
 */
export function useTodayTasks(): LoadState<readonly Task[]> {
  const store = useContext(StoreContext)!;
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const loaded = useSelect('todayTasks', (tasks) => tasks);
  const inView = useSelect('tasks', (tasks) => tasks);
  const people = useSelect('taskUsers', (rows) => rows);
  const statuses = useSelect('statusLists', (rows) => rows);

  const { data, isLoading, failure, reload } = useRequest(
    me === undefined ? undefined : `today ${me}`,
    async (signal) => {
      // Has to be read before the request goes out: `takeLoaded` gets the list as it stood then
      // beside the one that stands when the answer arrives.
      const before = store.now().todayTasks;
      const withLater = taskEdits.beginLoad();
      const answer = await searchTasks(
        '',
        'my_tasks',
        'priority',
        'asc',
        [],
        1,
        [me!],
        undefined,
        undefined,
        undefined,
        undefined,
        signal,
        undefined,
        ALL,
      );
      // An aborted request leaves the store alone, even if its answer still comes.
      if (answer.success && !signal.aborted) {
        takePeople(store, answer);
        const loaded = answer.tasks.map((task) => withLater(task.id, task));
        store.setItemFn('todayTasks', (now) => takeLoaded(loaded, now, before));
      }
      return answer;
    },
  );
  useCatchUp(() => void reload(), { minHiddenTime: 0, lastLoad: failure === undefined ? data : undefined });

  // With 1 and 2 loaded, and a newer 2 and an own 3 in view, this gives 1, the newer 2, then 3. A
  // task in view without a row of the person in `taskUsers` stays out.
  const known = useMemo(() => {
    const newer = new Map(inView.map((task) => [task.id, task]));
    const own = new Set(people.filter((row) => sameId(row.company_user_id, me)).map(({ task_id }) => task_id));
    const ids = new Set(loaded.map(({ id }) => id));
    const others = inView.filter(({ id }) => own.has(id) && !ids.has(id));
    return [...loaded.map((task) => newer.get(task.id) ?? task), ...others];
  }, [loaded, inView, people, me]);
  // Until the first answer this passes no check, and nothing is brought in one by one.
  useNewOwnTasks('todayTasks', data && ((id) => findById(known, id) !== undefined));
  const edited = useEditedTasks(known);
  const open = useMemo(
    () => edited.filter(({ status, deleted_at }) => !deleted_at && !isDoneStatus(status, statuses)),
    [edited, statuses],
  );
  // `data` serves only as the sign that an answer came. From then on a failed reload isn't
  // reported, and the list stays.
  return { data: data && open, isLoading, failure: data ? undefined : failure, reload };
}
