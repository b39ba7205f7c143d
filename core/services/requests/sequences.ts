/*
 * Pairs calls to the sequence functions with the request and body that belong to them, and exports
 * the resulting cases. Nothing is sent while the module loads, since sends wraps each row in a
 * function that runs later.
 */
import * as sequences from '../sequences.ts';
import { json, sends } from './sends.ts';

/**
 * Has no id, so it can be spread after an id without overwriting it.
 */
const step = {
  day_offset: 0,
  time_of_day: 'morning',
  channel: 'sms',
  label: 'Hello',
  subject: null,
  body: 'Hi {name}',
  voicemail_body: null,
  requires_reply: false,
  is_fallback: false,
} as const;

/**
 * In logDueStep the empty note '' drops out of the JSON, while 'Sent' stays.
 */
export const requests = sends(sequences, {
  listDueSteps: [[[], 'GET crm/due']],
  logDueStep: [
    [[3, 'no_answer', 7, '', 'call'], 'POST crm/due/3/no_answer', json({ lead_id: 7, channel: 'call' })],
    [[3, 'done', 7, 'Sent', 'sms'], 'POST crm/due/3/done', json({ lead_id: 7, note: 'Sent', channel: 'sms' })],
  ],
  listCadences: [[[], 'GET crm/cadences']],
  createCadence: [[['New & warm'], 'POST crm/cadences', json({ name: 'New & warm' })]],
  updateCadence: [[[4, { sends_automatically: true }], 'PUT crm/cadences/4', json({ sends_automatically: true })]],
  deleteCadence: [[[4], 'DELETE crm/cadences/4']],
  saveCadenceSteps: [
    [[4, [{ id: 3, ...step }, step]], 'PUT crm/cadences/4/steps', json({ steps: [{ id: 3, ...step }, step] })],
  ],
  saveCadenceStepBody: [[[3, 'Hi {name}'], 'PUT crm/cadences/steps/3', json({ body: 'Hi {name}' })]],
});
