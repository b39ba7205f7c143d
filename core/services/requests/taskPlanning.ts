/*
 * Builds the request cases for planning dates. The four setters share one PATCH on task_users and
 * differ in the attribute they name, so a wrong attribute would write the date to another field.
 */
import * as taskPlanning from '../taskPlanning.ts';
import { json, sends } from './sends.ts';

/**
 * Both a date and null are listed because null has to be sent as a value; leaving it out would
 * give the server nothing to store. The setters take a numeric id, 5, while scheduleTask and
 * snoozeTask take the task's own id.
 */
export const requests = sends(taskPlanning, {
  setTaskNextWorkDay: [
    [[5, '2026-03-09'], 'PATCH task_users/5', json({ attribute: 'next_work_day', value: '2026-03-09' })],
    [[5, null], 'PATCH task_users/5', json({ attribute: 'next_work_day', value: null })],
  ],
  setTaskParkedAt: [
    [[5, '2026-03-09'], 'PATCH task_users/5', json({ attribute: 'parked_at', value: '2026-03-09' })],
    [[5, null], 'PATCH task_users/5', json({ attribute: 'parked_at', value: null })],
  ],
  setTaskLaterAt: [
    [[5, '2026-03-09'], 'PATCH task_users/5', json({ attribute: 'later_at', value: '2026-03-09' })],
    [[5, null], 'PATCH task_users/5', json({ attribute: 'later_at', value: null })],
  ],
  setTaskTodayDismissedOn: [
    [[5, '2026-03-09'], 'PATCH task_users/5', json({ attribute: 'today_dismissed_on', value: '2026-03-09' })],
    [[5, null], 'PATCH task_users/5', json({ attribute: 'today_dismissed_on', value: null })],
  ],
  scheduleTask: [
    [['task-1', '2026-03-09'], 'POST task-schedule/task-1', json({ next_work_day: '2026-03-09' })],
    [['task-1', null], 'POST task-schedule/task-1', json({ next_work_day: null })],
  ],
  snoozeTask: [[['task-1', '2026-03-09'], 'POST task-snooze/task-1', json({ snooze_until: '2026-03-09' })]],
});
