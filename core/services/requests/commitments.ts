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
  listCommitments: [
    [[], 'GET commitments', query({ status: 'open', page: '1' })],
    [['resolved', 2], 'GET commitments', query({ status: 'resolved', page: '2' })],
  ],
});
