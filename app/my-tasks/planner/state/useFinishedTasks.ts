import { useContext, useEffect, useMemo } from 'react';
import { takePeople } from '#components/tasks/people/takePeople.ts';
import { doneStatuses, isDoneStatus } from '#core/lib/statuses.ts';
import type { Task } from '#core/records/task.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { addMissing } from '#core/store/lists.ts';
import type { ListedTask } from '#core/store/state.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Of each finished status: more than anybody gets done in some weeks. */
const LATEST = 200;

/** What the person has finished lately: the list of their tasks lacks it, but it stays on its day. `listed` is that list. */
export function useFinishedTasks(listed: readonly Task[], isListLoaded: boolean): readonly ListedTask[] {
  const store = useContext(StoreContext)!;
  const statuses = useSelect('statusLists', doneStatuses);
  const areStatusesLoading = useSelect('isWorkspaceLoading', Boolean);
  const { data, failure, reload } = useRequest<object>(
    isListLoaded && !areStatusesLoading ? `finished ${statuses.join()}` : undefined,
    async (signal) => {
      const before = store.now().finishedTasks;
      const withLater = taskEdits.beginLoad();
      const answers = await Promise.all(
        statuses.map((status) =>
          searchTasks(
            '',
            'my_tasks',
            'status_updated',
            'desc',
            [],
            1,
            [],
            status,
            '',
            true,
            [],
            signal,
            'mine',
            LATEST,
          ),
        ),
      );
      const failed = answers.find(({ success }) => !success);
      if (failed || signal.aborted) return failed ?? { success: true };
      const pages = answers.flatMap((answer) => (answer.success ? answer : []));
      const tasks = pages.flatMap((page) => page.tasks).map((task) => withLater(task.id, task));
      store.batch(() => {
        takePeople(store, { tasks, task_users: pages.flatMap(({ task_users }) => task_users) });
        store.setItemFn('finishedTasks', (now) => takeLoaded(tasks, now, before));
      });
      return { success: true };
    },
  );
  useCatchUp(() => void reload(), { minHiddenTime: 0, lastLoad: failure === undefined ? data : undefined });

  // Those that are finished here leave the list with its next load.
  const statusLists = useSelect('statusLists', (rows) => rows);
  const finished = useMemo(
    () => listed.filter(({ status }) => isDoneStatus(status, statusLists)),
    [listed, statusLists],
  );
  useEffect(() => store.setItemFn('finishedTasks', (rows) => addMissing(rows, finished)), [store, finished]);
  return useEditedTasks(useSelect('finishedTasks', (rows) => rows));
}
