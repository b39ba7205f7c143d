/*
 * Builds the request cases for support questions, error reports and logs.
 */
import * as support from '../support.ts';
import { form, json, query, sends } from './sends.ts';

/**
 * The claim code in the url is replaced before sending. Options become texts: onlyErrors true
 * turns into only_errors '1'. getCrashLog supplies its own limit.
 */
export const requests = sends(support, {
  askSupport: [
    [
      [{ question: 'How?', url: '/claim/s3cret', history: [] }],
      'POST support/ask',
      json({ question: 'How?', url: '/claim/[redacted]', history: [] }),
    ],
  ],
  reportClientError: [[[{ error: 'a b', url: '/x' }], 'POST tasks/support-error', form({ error: 'a b', url: '/x' })]],
  getSupportLogs: [[[{ limit: 200, onlyErrors: true }], 'GET support/logs', query({ limit: '200', only_errors: '1' })]],
  getCrashLog: [[[], 'GET crash-log', query({ limit: '100', only_unpromoted: '0' })]],
});
