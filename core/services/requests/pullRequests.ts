import * as pullRequests from '../pullRequests.ts';
import { sends } from './sends.ts';

export const requests = sends(pullRequests, {
  getPullRequest: [[['task-1'], 'GET tasks/task-1/pr-status']],
  mergePullRequest: [[['task-1'], 'POST tasks/task-1/pr-merge']],
});
