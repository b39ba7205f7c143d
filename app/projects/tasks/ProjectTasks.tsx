import { FolderOpen, Plus } from 'lucide-react';
import { useCallback, useContext, useMemo } from 'react';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import type { OfferedContract } from '#components/tasks/bulk/BulkEditBar.tsx';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { WideRows } from '#components/tasks/list/WideRows.tsx';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';

interface ProjectTasksProps {
  /** None until one is chosen. */
  readonly projectId: Project['id'] | undefined;
  readonly filters: TaskFilters;
  readonly onFilter: (changes: Partial<TaskFilters>) => void;
  /** Those that tasks of the project can be put on. */
  readonly contracts: readonly OfferedContract[];
  /** Opens the dialog for a new task. */
  readonly onAddTask: () => void;
}

/** The tasks of the chosen project. They and the project itself come with one request. */
export function ProjectTasks({ projectId, filters, onAddTask }: ProjectTasksProps) {
  const store = useContext(StoreContext)!;
  const { search, tag, user, status } = filters;
  const isListed = useCallback(
    (task: ListedTask) => !task.parent_task_id && sameId(task.project_id, projectId),
    [projectId],
  );
  const pages = useTaskPages({
    list: projectId && `project ${projectId}`,
    filters: JSON.stringify(filters),
    async send(page, signal) {
      const answer = await loadProjectTasks(projectId!, search, 'priority', 'asc', page, tag, user, status, signal);
      if (!answer.success || signal.aborted) return answer;
      store.batch(() => {
        store.setItem('selectedProject', answer.project);
        store.setItem('projectUsers', answer.project_users);
        store.setItem('tags', answer.tags);
      });
      return answer;
    },
    isListed,
  });
  const rows = useMemo(
    () => [1, 2, 3, 4, 5].map((row) => <div key={row} className="tlm-skeleton mb-0.5 h-[65px]" />),
    [],
  );

  if (!projectId) {
    return (
      <section className="tlm-empty">
        <FolderOpen className="tlm-i" />
        <strong>Choose a project above</strong>
        <p>Pick one from the strip to see its tasks.</p>
      </section>
    );
  }
  return (
    <section aria-label="Tasks">
      <div className="flex justify-end py-1.5">
        <button type="button" className="tlm-btn btn-secondary" onClick={onAddTask}>
          <Plus className="tlm-i" />
          Add task
        </button>
      </div>
      <WideRows>
        <QuickAddTaskRow activeTag={tag} />
        <Loaded request={pages} skeleton={rows}>
          {(tasks) => <TaskList tasks={tasks} />}
        </Loaded>
        <MoreRows more={pages.more} skeleton={rows.slice(0, 2)} />
      </WideRows>
    </section>
  );
}
