import * as commitments from '../commitments.ts';
import { query, sends } from './sends.ts';

export const requests = sends(commitments, {
  listCommitments: [
    [[], 'GET commitments', query({ status: 'open', page: '1' })],
    [['resolved', 2], 'GET commitments', query({ status: 'resolved', page: '2' })],
  ],
});
