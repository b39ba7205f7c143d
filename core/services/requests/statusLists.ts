/*
 * Builds the request cases for reading and replacing status lists.
 */
import * as statusLists from '../statusLists.ts';
import { json, sends } from './sends.ts';

/**
 * The force option leaves no trace in the request; the statuses travel as a bare array.
 */
export const requests = sends(statusLists, {
  getStatusLists: [[[{ force: true }], 'GET status-list']],
  updateAllStatuses: [
    [
      [[{ value: 'open', title: 'TODO', color: '#fff', visible: true }]],
      'PUT status-list/update/all',
      json([{ value: 'open', title: 'TODO', color: '#fff', visible: true }]),
    ],
  ],
});
