/*
 * Builds the request cases for repeating tasks; the rule is sent unchanged as JSON.
 */
import * as taskRecurrence from '../taskRecurrence.ts';
import { json, sends } from './sends.ts';

/**
 * recurrence_active is false here, and has to stay in the body.
 */
const monthly = {
  recurrence_type: 'fixed_schedule',
  recurrence_interval: 15,
  recurrence_unit: 'months',
  recurrence_schedule: 'day_of_month',
  recurrence_active: false,
} as const;
/**
 * Sends a null schedule, and no recurrence_active at all.
 */
const afterwards = {
  recurrence_type: 'after_completion',
  recurrence_interval: 2,
  recurrence_unit: 'weeks',
  recurrence_schedule: null,
} as const;

export const requests = sends(taskRecurrence, {
  setTaskRecurrence: [
    [['task-1', monthly], 'PUT tasks/task-1/recurrence', json(monthly)],
    [['task-1', afterwards], 'PUT tasks/task-1/recurrence', json(afterwards)],
  ],
  deleteTaskRecurrence: [[['task-1'], 'DELETE tasks/task-1/recurrence']],
  getTaskRecurrenceHistory: [[['task-1'], 'GET tasks/task-1/recurrence-history']],
});
