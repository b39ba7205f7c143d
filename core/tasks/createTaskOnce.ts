import { createOnce, type Unanswered } from '../api/createOnce.ts';
import type { NewTask } from '../records/taskForm.ts';
import { createTask, getTaskQuick } from '../services/tasks.ts';

/**
 * Gives what creates one task, however often somebody has to try: it keeps its id, by which an unanswered try is found.
 * A task that is there counts as created, as it was sent.
 */
export const createTaskOnce = (unanswered?: Unanswered<NewTask>) =>
  createOnce(
    (task: NewTask) => createTask({ task }),
    async ({ id }) => {
      const answer = await getTaskQuick(id);
      if (!answer.success) return answer.status === 404 ? undefined : answer;
      return { ...answer, task_users: answer.task_users ?? [] };
    },
    unanswered,
  );
