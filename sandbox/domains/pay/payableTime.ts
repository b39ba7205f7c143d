import type { TimerRow } from '../time/timerRecords.ts';

/** Whether somebody is paid for a timer, or has been: for all time that no longer grows, billed to a client or not. */
export function isPayable({ status }: Pick<TimerRow, 'status'>): boolean {
  return status !== 'running';
}
