import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { StatusMegaMenu } from '../status/StatusMegaMenu.tsx';
import { useChangeStatus } from '../status/useChangeStatus.ts';

interface TaskStatusProps {
  readonly task: Task;
  /** The list holds tasks of many projects: none of them limits the workflow. */
  readonly isOfManyProjects: boolean;
}

/** The status of a task in a list, to be changed there. */
export function TaskStatus({ task, isOfManyProjects }: TaskStatusProps) {
  const changeStatus = useChangeStatus();
  const statusLists = useSelect('statusLists', (rows) => rows);
  const project = useSelect('selectedProject', (selected) => (isOfManyProjects ? undefined : selected));
  const isDark = useSelect('dark', Boolean);
  return (
    <StatusMegaMenu
      status={task.status || 'open'}
      statusLists={statusLists}
      taskProject={project}
      dark={isDark}
      disabled={Boolean(task.deleted_at)}
      onSelect={(status) => void changeStatus(task.id, status)}
    />
  );
}
