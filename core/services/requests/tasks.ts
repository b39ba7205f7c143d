/*
 * Builds the request cases for creating, changing, moving, ordering and loading tasks. Some
 * functions pass their argument through unchanged, while others wrap it, rename keys or fill in
 * defaults; the rows show which is which.
 */
import * as tasks from '../tasks.ts';
import { form, json, query, sends } from './sends.ts';

/**
 * Used in both creating and updating a task.
 */
const attachment = { name: 'plan.pdf', file_path: 'a/plan.pdf', type: 'application/pdf' };
/**
 * Mixes false, null, '' and a fraction, so a body builder that drops empty values or rounds 2.5
 * would no longer match.
 */
const task = {
  id: 'uuid-1',
  title: 'Plan & build',
  project_id: 'project-1',
  project_contract_id: 8,
  priority: 'urgent',
  status: 'open',
  tags: [3],
  due_date: '2026-03-09',
  users: [12, 13],
  owner: 12,
  parent_task_id: 'task-9',
  child_task_id: false,
  attachments: [attachment],
  estimate: 2.5,
  fixed_price: null,
  note: '',
  detail: '<p>Now</p>',
} as const;
/**
 * The null due_date must stay in the body, as an absent key would not tell the server about it.
 */
const change = { id: 'task-1', status: 'job_board', due_date: null, force_available: true } as const;

/**
 * createTask wraps the task under "task", whereas updateTask sends the change flat, with its id in
 * path and body. updateMultipleTasks sends a bare array. reorderBacklog without a third argument
 * sends priority_updates []. getTaskDetails puts a number in the path: '2' gives 2, while null, ''
 * and 'abc' give 0. Negative ids are kept, as -1 shows in getTaskDetailsWithoutMessages, which
 * adds skip_messages '1'. restoreTask changes data through a GET.
 */
export const requests = sends(tasks, {
  createTask: [[[{ task }], 'POST tasks', json({ task })]],
  updateTask: [
    [[change], 'PUT tasks/task-1', json(change)],
    [
      [{ id: 'task-1', title: 'Plan', attachments: [attachment] }],
      'PUT tasks/task-1',
      json({ id: 'task-1', title: 'Plan', attachments: [attachment] }),
    ],
  ],
  moveTaskWithVault: [
    [
      ['task-1', 'project-2', [{ file_id: 4, vault_logins: [{ label: 'Hosting' }] }]],
      'POST tasks/task-1/move-with-vault',
      json({ new_project_id: 'project-2', vault_updates: [{ file_id: 4, vault_logins: [{ label: 'Hosting' }] }] }),
    ],
  ],
  deleteTask: [[['task-1'], 'DELETE tasks/task-1']],
  restoreTask: [[[{ id: 'task-1' }], 'GET restore-task/task-1']],
  getSubtasks: [[['task-1'], 'GET tasks/task-1/subtasks']],
  getTasksSummary: [[[['task-1', 'task-2']], 'POST tasks-summary', form({ 'ids[]': ['task-1', 'task-2'] })]],
  setTaskSystemStatus: [
    [
      [{ id: 'task-1', due_date: '2026-03-09', systemStatus: 'due-date-picker' }],
      'PUT task-system-status/task-1',
      json({ id: 'task-1', due_date: '2026-03-09', systemStatus: 'due-date-picker' }),
    ],
    [
      [{ id: 'task-1', due_date: null, systemStatus: 'due-date-remove' }],
      'PUT task-system-status/task-1',
      json({ id: 'task-1', due_date: null, systemStatus: 'due-date-remove' }),
    ],
  ],
  updateMultipleTasks: [
    [
      [
        [
          { id: 'task-1', project_contract_id: null },
          { id: 'task-2', priority: 'low' },
        ],
      ],
      'PUT tasks/update/multiple',
      json([
        { id: 'task-1', project_contract_id: null },
        { id: 'task-2', priority: 'low' },
      ]),
    ],
  ],
  reorderBacklog: [
    [
      ['project-1', ['task-2', 'task-1'], [{ id: 'task-2', priority: 'high' }]],
      'POST tasks/backlog-reorder',
      json({
        project_id: 'project-1',
        order: ['task-2', 'task-1'],
        priority_updates: [{ id: 'task-2', priority: 'high' }],
      }),
    ],
    [
      ['project-1', ['task-2']],
      'POST tasks/backlog-reorder',
      json({ project_id: 'project-1', order: ['task-2'], priority_updates: [] }),
    ],
  ],
  getTaskDetails: [
    [['task-1', 101], 'GET tasks/task-1/101'],
    [['task-1', '2'], 'GET tasks/task-1/2'],
    [['task-1', null], 'GET tasks/task-1/0'],
    [['task-1', ''], 'GET tasks/task-1/0'],
    [['task-1', 'abc'], 'GET tasks/task-1/0'],
  ],
  getTaskDetailsWithoutMessages: [
    [['task-1', -1], 'GET tasks/task-1/-1', query({ skip_messages: '1' })],
    [['task-1', null], 'GET tasks/task-1/0', query({ skip_messages: '1' })],
  ],
  getTaskQuick: [[['task-1'], 'GET tasks/task-1/quick']],
});
