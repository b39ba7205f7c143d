import { ListChecks, Plus } from 'lucide-react';
import { useContext, useMemo, useState } from 'react';
import { BulkEditBar } from '#components/tasks/bulk/BulkEditBar.tsx';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { writtenTasks } from '#components/tasks/create/writtenTasks.ts';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { useTaskSelection } from '#components/tasks/list/useTaskSelection.ts';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { AddStatusModal } from '#components/tasks/status/AddStatusModal.tsx';
import type { StatusRow } from '#core/records/task.ts';
import { updateAllStatuses } from '#core/services/statusLists.ts';
import { getActiveBlockers } from '#core/services/taskBlockers.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** The signed-in person's own tasks, from the server: the one section that works with real records. */
export default function Tasks() {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  return me ? <OwnTasks key={me} me={me} /> : <p className="text-ink-3">Sign in to see your own tasks here.</p>;
}

function OwnTasks({ me }: { readonly me: number }) {
  const request = useOwnTasks(me);
  const tasks = useSelect('tasks', (all) => all);
  const listed = useMemo(() => {
    const ids = new Set(tasks.map(({ id }) => id));
    return tasks.filter((task) => !task.parent_task_id || !ids.has(task.parent_task_id)); // others unfold below theirs
  }, [tasks]);
  const [isSelecting, setIsSelecting] = useState(false);
  const { selectedTasks, setSelectedTasks, rows } = useTaskSelection();
  const statusLists = useSelect('statusLists', (all) => all);
  const assigned = useMemo(() => [me], [me]);

  const isAll = listed.length > 0 && selectedTasks.length === listed.length;
  return (
    <>
      <div className="flex items-center gap-2">
        <button
          type="button"
          className="tlm-btn btn-secondary"
          aria-pressed={isSelecting}
          onClick={() => {
            setIsSelecting(!isSelecting);
            setSelectedTasks([]);
          }}
        >
          <ListChecks className="tlm-i" />
          Select tasks
        </button>
        <NewStatus />
      </div>
      {isSelecting && (
        <BulkEditBar selectedTasks={selectedTasks} statusLists={statusLists} isProjectsPage={false}>
          <label className="flex flex-none items-center gap-2 text-12 whitespace-nowrap">
            <Checkbox
              checked={isAll}
              indeterminate={!isAll && selectedTasks.length > 0}
              onChange={() => setSelectedTasks(isAll ? [] : listed.map(({ id }) => id))}
            />
            {selectedTasks.length} selected
          </label>
        </BulkEditBar>
      )}
      <WideRows>
        <QuickAddTaskRow showProjectSelector defaultAssigned={assigned} />
        <Loaded request={request} skeleton={<div className="tlm-skeleton h-96" />}>
          {() => <TaskList tasks={listed} sortType="sort-priority" {...(isSelecting && rows)} />}
        </Loaded>
      </WideRows>
    </>
  );
}

/** Loads the tasks into the store, with whom they wait for. Those that were written here and are not saved yet stay. */
function useOwnTasks(me: number) {
  const store = useContext(StoreContext)!;
  const request = useRequest(`tasks of ${me}`, async (signal) => {
    const answer = await searchTasks(
      '',
      'my_tasks',
      'priority',
      'asc',
      [],
      1,
      [],
      '',
      '',
      true,
      [],
      signal,
      'mine',
      5000,
    );
    if (!answer.success || signal.aborted) return answer;
    store.batch(() => {
      store.setItemFn('tasks', (listed) => writtenTasks.withWritten(answer.tasks, listed));
      store.setItem('taskUsers', answer.task_users);
    });
    void getActiveBlockers(answer.tasks.map(({ id }) => id)).then((active) => {
      if (!active.success || signal.aborted) return;
      store.setItem('taskBlockers', Object.fromEntries(active.blockers.map((blocker) => [blocker.task_id, blocker])));
    });
    return answer;
  });
  useRefetchOnReturn(() => void request.reload());
  return request;
}

/** Owners add to the company's workflow. */
function NewStatus() {
  const store = useContext(StoreContext)!;
  const mayAdd = useSelect('userData', isOwner);
  const [isOpen, setIsOpen] = useState(false);
  if (!mayAdd) return null;

  async function add(status: Omit<StatusRow, 'order'>) {
    const rows = [...store.now().statusLists, status].map((row, order) => ({ ...row, order }));
    const answer = await updateAllStatuses(rows);
    if (!answer.success) return answer;
    store.setItem('statusLists', answer.statuses);
    toastSuccess(`"${status.title}" is part of the workflow now`);
  }

  return (
    <>
      <button type="button" className="tlm-btn btn-secondary" onClick={() => setIsOpen(true)}>
        <Plus className="tlm-i" />
        Add status
      </button>
      <AddStatusModal isOpen={isOpen} onClose={() => setIsOpen(false)} onAdd={add} />
    </>
  );
}
