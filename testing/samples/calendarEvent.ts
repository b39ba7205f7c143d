import type { CalendarEvent } from '#core/records/settings.ts';

export const sampleEvent = (fields: Partial<CalendarEvent> = {}): CalendarEvent => ({
  start: '2026-11-10T09:00:00',
  end: '2026-11-10T10:00:00',
  title: 'Call',
  color: null,
  location: null,
  description: null,
  hangoutLink: null,
  htmlLink: null,
  ...fields,
});
