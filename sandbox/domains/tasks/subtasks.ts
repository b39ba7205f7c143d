import type { Routes } from '../../call.ts';
import { findTask, taskRecord, taskUserRecord, visibleTasks } from './tasks.ts';

export const subtasks: Routes = {
  'GET tasks/<id>/subtasks': {
    for: 'signed-in',
    answer(call) {
      const { id } = findTask(call.path.id, call);
      const parts = visibleTasks(call).filter((row) => row.parent_task_id === id);
      return {
        subtasks: parts.map((row) => taskRecord(row, call)),
        task_users: call.records.taskUsers
          .filter((link) => parts.some((row) => row.id === link.task_id))
          .map((link) => taskUserRecord(link, call)),
      };
    },
  },
};
