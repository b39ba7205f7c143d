/*
 * Lists the signed-in person's tasks page by page, with a row to add one, bulk selection and, for
 * owners, a button for a new status. Tasks waits for a user id and then mounts OwnTasks for it.
 * There the loaded pages are reduced to top-level rows, and that one list feeds both the bulk bar
 * and the task list. NewStatus works apart from them, on the status list in the app store.
 */
import { ListChecks, Plus } from 'lucide-react';
import { useContext, useMemo, useState } from 'react';
import { PagedTasks } from '#components/tasks/browse/PagedTasks.tsx';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { BulkSelectionBar } from '#components/tasks/bulk/BulkSelectionBar.tsx';
import { useBulkSelection } from '#components/tasks/bulk/useBulkSelection.ts';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { AddStatusModal } from '#components/tasks/status/AddStatusModal.tsx';
import type { StatusRow } from '#core/records/task.ts';
import { updateAllStatuses } from '#core/services/statusLists.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** The signed-in person's own tasks, from the server: the one section that works with real records. */
export default function Tasks() {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  // The key remounts everything when another person signs in, so no loaded pages or selected tasks
  // carry over from one to the next.
  return me ? <OwnTasks key={me} me={me} /> : <p className="text-ink-3">Sign in to see your own tasks here.</p>;
}

function OwnTasks({ me }: { readonly me: number }) {
  const pages = useTaskPages({
    list: `tasks of ${me}`,
    send: (page, signal) =>
      searchTasks('', 'my_tasks', 'priority', 'asc', [], page, [], '', '', true, [], signal, 'mine'),
  });
  const { tasks } = pages;
  // A subtask is left out only while its parent is loaded too. With A, B under A, and C under X,
  // the list is A and C; once a later page brings X, C leaves the top level.
  const listed = useMemo(() => {
    const ids = new Set(tasks.map(({ id }) => id));
    return tasks.filter((task) => !task.parent_task_id || !ids.has(task.parent_task_id)); // others unfold below theirs
  }, [tasks]);
  const selection = useBulkSelection();
  // Memoized so that the add row gets the same array on each render instead of a new one.
  const assigned = useMemo(() => [me], [me]);

  return (
    <>
      <div className="flex items-center gap-2">
        <button
          type="button"
          className="tlm-btn btn-secondary"
          aria-pressed={selection.isSelecting}
          onClick={selection.toggle}
        >
          <ListChecks className="tlm-i" />
          Select tasks
        </button>
        <NewStatus />
      </div>
      <BulkSelectionBar selection={selection} tasks={listed} isProjectsPage={false} />
      <WideRows>
        <QuickAddTaskRow showProjectSelector defaultAssigned={assigned} />
        <PagedTasks pages={pages}>
          {() => <TaskList tasks={listed} sortType="sort-priority" {...selection.rows} />}
        </PagedTasks>
      </WideRows>
    </>
  );
}

/** Owners add to the company's workflow. */
function NewStatus() {
  const store = useContext(StoreContext)!;
  const mayAdd = useSelect('userData', isOwner);
  const [isOpen, setIsOpen] = useState(false);
  // Has to stay below the hooks, since React needs the same hooks on each render even if the role
  // changes.
  if (!mayAdd) return null;

  // Sends the whole workflow, renumbered from 0 by position: with three statuses stored, the new
  // one gets order 3. On failure the answer goes back to the dialog and the store stays as it was;
  // on success the server's list, not the one sent, goes into the store and nothing is returned.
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
