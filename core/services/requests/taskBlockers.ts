/*
 * Builds the request cases for what blocks a task.
 */
import * as taskBlockers from '../taskBlockers.ts';
import { json, sends } from './sends.ts';

/**
 * A null note is sent as null, while a key the caller leaves out stays out. getActiveBlockers
 * reads by POST, with the ids under task_ids.
 */
export const requests = sends(taskBlockers, {
  getTaskBlockers: [[['task-1'], 'GET tasks/task-1/blockers']],
  addTaskBlocker: [
    [
      ['task-1', { note: 'The logo', blocker_user_id: 12 }],
      'POST tasks/task-1/blockers',
      json({ note: 'The logo', blocker_user_id: 12 }),
    ],
    [
      ['task-1', { note: null, blocker_label: 'Client' }],
      'POST tasks/task-1/blockers',
      json({ note: null, blocker_label: 'Client' }),
    ],
  ],
  deleteTaskBlocker: [[[4], 'DELETE task-blockers/4']],
  getActiveBlockers: [[[['task-1', 'task-2']], 'POST task-blockers/active', json({ task_ids: ['task-1', 'task-2'] })]],
});
