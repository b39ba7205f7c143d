import type { Routes } from '../../call.ts';
import { findTask, taskRecord, taskUserRecords, visibleTasks } from './tasks.ts';

export const subtasks: Routes = {
  'GET tasks/<id>/subtasks': {
    for: 'signed-in',
    answer(call) {
      const { id } = findTask(call.path.id, call);
      const parts = visibleTasks(call).filter((row) => row.parent_task_id === id);
      return {
        subtasks: parts.map((row) => taskRecord(row, call)),
        task_users: taskUserRecords(parts, call),
      };
    },
  },
};
