/*
 * Checks which field each column gets from the names of all columns together, as a name may lose
 * its field to a clearer one or change its meaning beside others. "Total" is money beside a rate,
 * but hours in the last case, which has both times and no rate.
 */
import { expect, test } from 'vitest';
import { matchTimerColumns } from './timerColumns.ts';

test.each([
  [
    ['Employee', 'Date', 'Project', 'Task', 'Hours', 'Notes'],
    ['user', 'date', 'project', 'task', 'hours', 'notes'],
  ],
  [
    ['REPORT_AT', 'Time In', 'Clock Out', 'Rate', 'Note', 'Total'],
    ['date', 'start_time', 'end_time', 'user_rate', 'notes', 'user_amount'],
  ],
  [
    ['Date', 'Date', '', 'Hours', 'Hours Worked', 'Minutes'],
    ['date', '', '', 'hours', '', ''],
  ],
  [
    ['Client Amount', 'Client', 'Client Name', 'Client Rate', 'Billable', 'Billable Rate'],
    ['client_amount', '', '', 'client_rate', 'is_billable', ''],
  ],
  [
    ['Duration', 'Start', 'Time', 'User Rate', 'Rate'],
    ['hours', 'start_time', '', 'user_rate', ''],
  ],
  [
    ['Last updated', 'Day', 'Date', 'Time', 'Duration', 'Task ID', 'Task'],
    ['', '', 'date', '', 'hours', '', 'task'],
  ],
  [
    ['No.', 'Work date', 'Time In', 'Time Out', 'Break', 'Total'],
    ['', 'date', 'start_time', 'end_time', '', 'hours'],
  ],
])('the columns %j fill %j', (names, fields) => {
  // Keys that are whole numbers are listed in ascending order, so the values line up with `names`,
  // even where a label occurs twice.
  const columns = names.map((label, at) => ({ key: String(at), label }));
  expect(Object.values(matchTimerColumns(columns))).toEqual(fields);
});
