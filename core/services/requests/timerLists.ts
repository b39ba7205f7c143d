/*
 * Builds the request cases for timer lists and reviews. The two list functions read by POST and
 * send their filters as a form, so values turn into texts; the review functions send JSON and keep
 * numbers and null as they are.
 */
import * as timerLists from '../timerLists.ts';
import { form, json, sends } from './sends.ts';

/**
 * A filter list goes under its key with "[]", so user [12] becomes "user[]" ['12']. Type decides
 * the text: true gives 'true', but 1 gives '1'. False and 0 are sent as 'false' and '0' instead of
 * being left out, since a missing filter is not the same as one switched off. A null reviewer
 * stays null in the JSON.
 */
export const requests = sends(timerLists, {
  getInvoiceableTimers: [
    [
      [
        {
          client: ['client-1', 'client-2'],
          project: ['project-1'],
          user: [12],
          not_client: true,
          not_project: true,
          not_user: true,
          start: '2026-03-01',
          end: '2026-03-31',
          show_invoiced: true,
          show_reviewed: 1,
          show_paid: true,
          personal_tz: 1,
        },
      ],
      'POST invoiceable-timers',
      form({
        'client[]': ['client-1', 'client-2'],
        'project[]': ['project-1'],
        'user[]': ['12'],
        not_client: 'true',
        not_project: 'true',
        not_user: 'true',
        start: '2026-03-01',
        end: '2026-03-31',
        show_invoiced: 'true',
        show_reviewed: '1',
        show_paid: 'true',
        personal_tz: '1',
      }),
    ],
    [
      [{ use_start_date: false, use_end_date: false, anytime: true, show_reviewed: 0 }],
      'POST invoiceable-timers',
      form({ use_start_date: 'false', use_end_date: 'false', anytime: 'true', show_reviewed: '0' }),
    ],
  ],
  getPayableTimers: [
    [
      [{ start: '2026-03-01', end: '2026-03-31', is_invoiced: true, user: [12, 13], not_user: true, show_paid: true }],
      'POST payable-timers',
      form({
        start: '2026-03-01',
        end: '2026-03-31',
        is_invoiced: 'true',
        'user[]': ['12', '13'],
        not_user: 'true',
        show_paid: 'true',
      }),
    ],
    [[{ payment_id: 6 }], 'POST payable-timers', form({ payment_id: '6' })],
  ],
  setTimerReviewer: [
    [
      [{ timer_id: 9, reviewed_by_company_user_id: 12 }],
      'POST review_timer',
      json({ timer_id: 9, reviewed_by_company_user_id: 12 }),
    ],
    [
      [{ timer_id: 9, reviewed_by_company_user_id: null }],
      'POST review_timer',
      json({ timer_id: 9, reviewed_by_company_user_id: null }),
    ],
  ],
  markTimersReviewed: [[[[4, 5]], 'POST timers/markreviewed', json({ timers: [4, 5] })]],
  getDays: [[[], 'GET days']],
});
