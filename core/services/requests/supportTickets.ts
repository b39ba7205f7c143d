/*
 * Builds the request cases for support tickets.
 */
import * as supportTickets from '../supportTickets.ts';
import { json, sends } from './sends.ts';

/**
 * Posted as it stands, attachments included.
 */
const ticket = {
  id: 'uuid-1',
  subject: 'Lost & found',
  detail: '<p>Where?</p>',
  priority: 'high',
  attachments: [{ name: 'shot.png', file_path: 'a/shot.png', type: 'image/png' }],
} as const;

/**
 * A status change repeats the task id in path and body. reportSupportError turns its two
 * positional arguments into named JSON fields.
 */
export const requests = sends(supportTickets, {
  createSupportTask: [[[ticket], 'POST support_task', json(ticket)]],
  getSupportTickets: [[[], 'GET support_task']],
  setSupportTaskStatus: [[['task-1', 'closed'], 'PUT tasks/task-1', json({ id: 'task-1', status: 'closed' })]],
  deleteSupportTask: [[['task-1'], 'DELETE tasks/task-1']],
  reportSupportError: [
    [['/tasks', 'It broke'], 'POST tasks/support-error', json({ url: '/tasks', error: 'It broke' })],
  ],
});
