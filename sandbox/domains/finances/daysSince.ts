import { daysBetween } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { dayIn } from '../../zones.ts';
import { moneyZone } from '../money/moneyPeriod.ts';

/** How many days ago something was on the company's calendar; its instant is "YYYY-MM-DD HH:mm:ss". */
export function daysSince(instant: string, call: Pick<Call, 'records' | 'me' | 'clock'>): number {
  const zone = moneyZone(call);
  return daysBetween(dayIn(zone, instant), dayIn(zone, serverTime(call.clock.now())));
}
