/*
 * Builds the request cases for starting, saving, stopping, importing and deleting timers. Saving,
 * stopping and restarting take a whole timer, use its id in the path and send it back as the body.
 */
import { sampleTimer } from '#testing/samples/timer.ts';
import * as timers from '../timers.ts';
import { json, query, sends } from './sends.ts';

/**
 * The id 9 is what appears in paths such as timer/stop/9.
 */
const timer = sampleTimer({ id: 9, notes: 'Yes & no' });
/**
 * Empty texts, null and false stay in the body as given.
 */
const created = {
  client_id: 'client-1',
  project_id: 'project-1',
  task_id: 'task-1',
  company_user_id: 12,
  user_id: 2,
  duration: 5400,
  invoice_duration: null,
  notes: 'Yes & no',
  invoice_notes: '',
  admin_notes: '',
  not_assigned_to_me: false,
  completed_closed: false,
  is_billable: true,
  report_at: '2026-03-02 10:00:00',
  invoiced_at: '',
  reviewed_at: '',
} as const;
/**
 * client_rate null and user_rate 0 must remain distinct: one is no value, the other a rate of
 * zero.
 */
const imported = {
  company_user_id: 12,
  report_at: '2026-03-02 10:00:00',
  project_id: 'project-1',
  client_id: 'client-1',
  task_id: null,
  duration: 5400,
  notes: null,
  is_billable: false,
  client_rate: null,
  user_rate: 0,
};

/**
 * getTimers without arguments has no query. startProjectTimer sends just the keys it is given:
 * absent ones stay absent, and '' stays ''. bumpTimerDuration takes an id alone, yet sends the
 * value 600, so that amount lives in the service. bulkImportTimers wraps its list under "timers".
 */
export const requests = sends(timers, {
  getTimers: [
    [[], 'GET timers'],
    [
      [{ date: '2026-03-02', timezone: 'Asia/Kolkata' }],
      'GET timers',
      query({ date: '2026-03-02', timezone: 'Asia/Kolkata' }),
    ],
  ],
  getSevenDaySummary: [[['2026-03-02'], 'GET timers/seven-day-summary', query({ date: '2026-03-02' })]],
  startProjectTimer: [
    [
      [{ project_id: 'project-1', task_id: 'task-1', notes: 'Yes' }],
      'POST timer/start-project-timer',
      json({ project_id: 'project-1', task_id: 'task-1', notes: 'Yes' }),
    ],
    [
      [{ task_id: 'task-1', is_billable: 1 }],
      'POST timer/start-project-timer',
      json({ task_id: 'task-1', is_billable: 1 }),
    ],
    [
      [{ client_id: '', project_id: '', report_at: '', task_id: '', is_billable: 1 }],
      'POST timer/start-project-timer',
      json({ client_id: '', project_id: '', report_at: '', task_id: '', is_billable: 1 }),
    ],
  ],
  getTimer: [[[9], 'GET timer/9']],
  saveTimerAjax: [[[created], 'POST timer/save/ajax', json(created)]],
  saveTimer: [[[timer], 'POST timer/save/9', json(timer)]],
  bumpTimerDuration: [[[9], 'PATCH timers/9', json({ attribute: 'duration', value: 600 })]],
  stopTimer: [[[timer], 'POST timer/stop/9', json(timer)]],
  restartTimer: [[[timer], 'POST timer/restart/9', json(timer)]],
  deleteTimer: [[[9], 'DELETE timers/9']],
  checkTimerDelete: [[[9], 'GET timer/9/check-delete']],
  getTimerHistory: [[[9], 'GET timer/9/history']],
  bulkImportTimers: [[[[imported]], 'POST timer/bulk-import', json({ timers: [imported] })]],
});
