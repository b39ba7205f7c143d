import * as timers from '../timers.ts';
import { query, sends } from './sends.ts';

export const requests = sends(timers, {
  getTimers: [
    [[], 'GET timers'],
    [
      [{ date: '2026-03-02', timezone: 'Asia/Kolkata' }],
      'GET timers',
      query({ date: '2026-03-02', timezone: 'Asia/Kolkata' }),
    ],
  ],
});
