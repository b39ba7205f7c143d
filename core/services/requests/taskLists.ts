/*
 * Builds the request cases for task searches and the counters beside them. Both searches take long
 * positional argument lists, so a row shows which position ends up under which query key.
 */
import * as taskLists from '../taskLists.ts';
import { query, sends } from './sends.ts';

/**
 * Numbers and booleans become texts: page 2 is '2', hide_guest true is 'true'. Filled lists go
 * under "user_ids[]", but an empty one becomes user_ids ''. searchTasks leaves out optional
 * arguments that are undefined or missing, whereas searchAllTasks fills them in: sort becomes
 * 'activity', priority and client_company_id become ''.
 */
export const requests = sends(taskLists, {
  searchTasks: [
    [
      [
        'plan & build',
        'job_board',
        'due_date',
        'desc',
        [],
        2,
        [12, 13],
        'open',
        'active',
        true,
        ['project-1', 'project-2'],
        undefined,
        'all',
        5000,
        'all',
      ],
      'GET tasks/search',
      query({
        search: 'plan & build',
        tab: 'job_board',
        sort: 'due_date',
        direction: 'desc',
        page: '2',
        'user_ids[]': ['12', '13'],
        status: 'open',
        client_status: 'active',
        hide_guest: 'true',
        'project_ids[]': ['project-1', 'project-2'],
        owner: 'all',
        page_size: '5000',
        scope: 'all',
      }),
    ],
    [
      ['', 'my_tasks', 'priority', 'asc', [], 1, []],
      'GET tasks/search',
      query({ search: '', tab: 'my_tasks', sort: 'priority', direction: 'asc', page: '1', user_ids: '' }),
    ],
  ],
  searchAllTasks: [
    [
      [-1, 'ACM', 'plan & build', 1],
      'GET tasks/search_all',
      query({
        user_id: '-1',
        acronym: 'ACM',
        title: 'plan & build',
        page: '1',
        sort: 'activity',
        priority: '',
        client_company_id: '',
      }),
    ],
    [
      [12, '', '', 2, 'due_date', 'urgent', 107],
      'GET tasks/search_all',
      query({
        user_id: '12',
        acronym: '',
        title: '',
        page: '2',
        sort: 'due_date',
        priority: 'urgent',
        client_company_id: '107',
      }),
    ],
  ],
  getNeedsReviewTasks: [[[], 'GET tasks/needs-review']],
  getNavCounts: [[[], 'GET nav-counts']],
});
