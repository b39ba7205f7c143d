import type { TimerDetailFields } from './TimerDetails.tsx';

/** All that was written in the form of a timer. */
export function timerWords({ notes, invoice_notes, admin_notes }: Partial<TimerDetailFields>): string {
  return [notes, invoice_notes, admin_notes].filter(Boolean).join('\n');
}
