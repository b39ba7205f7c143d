/*
 * Builds the request cases for who works on, follows or is assigned to a task.
 */
import * as taskPeople from '../taskPeople.ts';
import { form, json, sends } from './sends.ts';

/**
 * saveTaskProgress drops null users and adds an empty step: [null, 5, 6] becomes '5' and '6'. When
 * nobody is left, as with [null], the field is assigned_users '' without brackets.
 * deleteTaskProgress is a POST that names the user in its body.
 */
export const requests = sends(taskPeople, {
  saveTaskProgress: [
    [
      [{ task_id: 'task-1', assigned_users: [null, 5, 6] }],
      'POST tasks-progress',
      form({ task_id: 'task-1', step: '', 'assigned_users[]': ['5', '6'] }),
    ],
    [
      [{ task_id: 'task-1', assigned_users: [null] }],
      'POST tasks-progress',
      form({ task_id: 'task-1', step: '', assigned_users: '' }),
    ],
  ],
  deleteTaskProgress: [[['task-1', 12], 'POST tasks-progress/del/task-1', json({ company_user_id: 12 })]],
  followTask: [[['task-1'], 'POST tasks/task-1/follow', json({})]],
  assignUsersToTasks: [
    [
      [{ task_ids: ['task-1', 'task-2'], assigned_users: [12, 13] }],
      'POST tasks/assign-users/multiple',
      json({ task_ids: ['task-1', 'task-2'], assigned_users: [12, 13] }),
    ],
  ],
  unassignUsersFromTasks: [
    [
      [{ task_ids: ['task-1'], unassigned_users: [12] }],
      'POST tasks/unassign-users/multiple',
      json({ task_ids: ['task-1'], unassigned_users: [12] }),
    ],
  ],
});
