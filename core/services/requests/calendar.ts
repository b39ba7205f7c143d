import * as calendar from '../calendar.ts';
import { query, sends } from './sends.ts';

export const requests = sends(calendar, {
  getCalendarStatus: [[[], 'GET calendar/status']],
  disconnectCalendar: [
    [[7], 'DELETE calendar/disconnect', query({ id: '7' })],
    [[], 'DELETE calendar/disconnect'],
  ],
  connectCalendar: [[[], 'GET calendar/google/auth']],
  getCalendarEvents: [
    [['2026-03-02'], 'GET calendar/events', query({ date: '2026-03-02' })],
    [['2026-03-02', 7], 'GET calendar/events', query({ date: '2026-03-02', days: '7' })],
  ],
});
