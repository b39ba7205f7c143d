import { createSearchParams, Navigate, useMatch } from 'react-router';

/** Where the copied link of a task leads: to the person's own start, with the task open. */
export default function SharedTaskPage() {
  const task_id = useMatch('/share/task/:taskId')?.params.taskId ?? '';
  return <Navigate to={{ pathname: '/', search: createSearchParams({ task_id }).toString() }} replace />;
}
