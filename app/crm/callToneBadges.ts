import type { CallTone } from '#core/crm/leadTime.ts';

/** How a lead's local time is drawn, by whether it is one to call at. */
export const CALL_TONE_BADGES: Readonly<Record<CallTone, string>> = {
  good: 'badge-success',
  early: 'badge-warning',
  bad: 'badge-danger',
};
