import * as commitments from '../commitments.ts';
import { json, query, sends } from './sends.ts';

export const requests = sends(commitments, {
  captureCommitmentFromTaskMessage: [[['message-4'], 'POST commitments/from-task-message/message-4', json({})]],
  captureCommitmentFromDirectMessage: [[['44'], 'POST commitments/from-direct-message/44', json({})]],
  confirmCommitment: [
    [[6], 'POST commitments/6/confirm', json({})],
    [[6, '2026-11-16T17:00:00Z'], 'POST commitments/6/confirm', json({ due_date: '2026-11-16T17:00:00Z' })],
  ],
  declineCommitment: [[[6], 'POST commitments/6/decline', json({})]],
  createCommitment: [[[{ description: 'Call' }], 'POST commitments', json({ description: 'Call' })]],
  updateCommitment: [[[6, { status: 'done' }], 'PUT commitments/6', json({ status: 'done' })]],
  deleteCommitment: [[[6], 'DELETE commitments/6']],
  addCommitmentProgress: [
    [
      [6, { note: 'Sent', next_step: '', next_date: '2026-11-16' }],
      'POST commitments/6/progress',
      json({ note: 'Sent', next_step: '', next_date: '2026-11-16' }),
    ],
  ],
  promoteCommitment: [[[6], 'POST commitments/6/promote', json({})]],
  listCommitments: [
    [[], 'GET commitments', query({ status: 'open', page: '1' })],
    [['resolved', 2], 'GET commitments', query({ status: 'resolved', page: '2' })],
  ],
});
