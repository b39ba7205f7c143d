import { expect, test } from 'vitest';
import { sampleStatus } from '#testing/samples/task.ts';
import { endsApproval } from './endsApproval.ts';

const live = sampleStatus({ value: 'live', bucket: 'done' });
const task = { status: 'completed', worker_payout_approved: true, worker_fixed_payout: 540 };

test.each([
  [true, { worker_fixed_payout: '5400' }],
  [true, { worker_fixed_payout: '' }],
  [false, { worker_fixed_payout: '540.00' }],
  [true, { status: 'in-progress' }],
  [false, { status: 'closed' }],
  [false, { status: 'live' }],
  [false, { title: 'Icons' }],
  [false, { status: 'open', worker_payout_approved: true }], // somebody decides it
])('ends the approval: %s for %o', (ends, changes) => {
  expect(endsApproval(task, changes, [live])).toBe(ends);
  expect(endsApproval({ ...task, worker_payout_approved: false }, changes, [live])).toBe(false);
});
