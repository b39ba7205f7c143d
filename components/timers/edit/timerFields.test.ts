/*
 * Follows a timer into the texts of its form and back into the changes that are sent. One sample
 * timer is turned into fields once; the later tests lay typed values over those fields and compare
 * the two, so that only the difference counts.
 */
import { expect, test } from 'vitest';
import { readTypedTime } from '#core/lib/time.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { findErrors } from '../form/timerErrors.ts';
import { type TimerFields, timerChanges, toTimerFields } from './timerFields.ts';

/**
 * Notes that read "null", a user rate of null and a date that cannot be read must each show as an
 * empty field.
 */
const timer = sampleTimer({
  id: 7,
  client_id: 'c1',
  project_id: 'p1',
  task_id: 't1',
  task_title: 'Map',
  company_user_id: 12,
  user_id: 2,
  duration: 5400,
  invoice_duration: null,
  notes: 'null',
  admin_notes: '&#8203;',
  is_billable: false,
  client_rate: 87.5,
  user_rate: null,
  contract_id: null,
  report_at: '2024-03-01 17:00:00',
  invoiced_at: 'some day', // an old import
});
const shown = toTimerFields(timer);
/**
 * timerChanges adds these two flags to each result, changed or not, so even the row without
 * changes expects them.
 */
const FLAGS = { not_assigned_to_me: false, completed_closed: false };

test('fills the fields', () => {
  expect(shown).toMatchObject({ notes: '', admin_notes: '', client_rate: '87.5', user_rate: '', invoiced_at: '' });
  expect(readTypedTime(shown.report_at)).toBe(timer.report_at);
  expect(shown.is_billable).toBe(false);
  // A missing flag counts as billable, whereas the false above must survive. A default set with ||
  // would turn that false into true.
  expect(toTimerFields({ ...timer, is_billable: undefined! }).is_billable).toBe(true);
});

test.each<[string, Partial<TimerFields>, object]>([
  ['nothing', {}, {}],
  ['the duration', { duration: 5460 }, { duration: 5460 }],
  ['a rate, as typed', { client_rate: '90.10' }, { client_rate: '90.10' }],
  ['a rate as on paper', { user_rate: '$1,250.00' }, { user_rate: '1250.00' }],
  ['no rate any more', { client_rate: '' }, { client_rate: '' }],
  ['the task, with its project', { task_id: 't2' }, { client_id: 'c1', project_id: 'p1', task_id: 't2' }],
  ['the person, in both ids', { company_user_id: 13, user_id: 3 }, { company_user_id: 13, user_id: 3 }],
  ['the start', { report_at: '2024-03-02 9:30' }, { report_at: readTypedTime('2024-03-02 09:30:00') }],
  ['no start any more', { report_at: ' ' }, { report_at: '' }],
])('sends what was changed: %s', (_, typed, sent) => {
  const fields = { ...shown, ...typed };
  expect(findErrors(fields, shown)).toBeUndefined();
  // A change to task_id alone brings client_id and project_id along, because the three count as
  // one choice.
  expect(timerChanges(fields, shown)).toEqual({ ...FLAGS, ...sent });
});

test.each<Partial<TimerFields>>([
  { report_at: '2024-02-30 10:00:00' },
  { invoiced_at: 'yesterday' },
  { client_rate: '1,250' },
  { user_rate: '1e' },
])('tells what cannot be sent: %o', (typed) => {
  // The keys must match exactly: the bad field is reported, and none of the untouched ones.
  expect(Object.keys(findErrors({ ...shown, ...typed }, shown)!)).toEqual(Object.keys(typed));
});
