import * as jobBoard from '../jobBoard.ts';
import { json, sends } from './sends.ts';

export const requests = sends(jobBoard, {
  claimJobListing: [[['task-1'], 'POST job-board/listings/task-1/claim', json({})]],
  unclaimJobListing: [[['task-1'], 'DELETE job-board/listings/task-1/claim']],
  dismissJobListing: [[['task-1'], 'POST job-board/dismissals/task-1', json({})]],
  undismissJobListing: [[['task-1'], 'DELETE job-board/dismissals/task-1']],
  getClaimLoad: [[[], 'GET job-board/claim-load']],
});
