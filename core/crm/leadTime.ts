import { type LeadZone, leadZone } from '../lib/leads/leadZone.ts';
import { clockIn } from '../lib/time.ts';
import type { CadenceStep, Lead, TimeOfDay } from '../records/lead.ts';

type Somewhere = Pick<Lead, 'timezone' | 'phone'>;

export type CallTone = 'good' | 'early' | 'bad';

/** Whether to call, by the time at which the lead's day reaches the minute `until`. */
const CALL_WINDOWS: readonly { readonly until: number; readonly tone: CallTone; readonly label: string }[] = [
  { until: 420, tone: 'bad', label: 'too early to call' },
  { until: 540, tone: 'early', label: 'early — they may not be settled' },
  { until: 690, tone: 'good', label: 'good time to call' },
  { until: 810, tone: 'early', label: 'around lunch' },
  { until: 990, tone: 'good', label: 'good time to call' },
  { until: 1080, tone: 'early', label: 'late in their day' },
  { until: 1440, tone: 'bad', label: 'their evening' },
];

/** The hour at which each part of the day ends. */
const PARTS_OF_DAY: readonly (readonly [TimeOfDay, until: number])[] = [
  ['morning', 12],
  ['afternoon', 17],
  ['evening', 24],
];

/** What the lead's clocks show now: "9:05 AM". */
export function leadLocalTime(lead: Somewhere): (LeadZone & { readonly time: string }) | undefined {
  const known = leadZone(lead);
  return known && { ...known, time: clockIn(known.zone).format('h:mm A') };
}

/** Whether now is a good time to call the lead. */
export function callWindow(
  lead: Somewhere,
): (LeadZone & { readonly tone: CallTone; readonly label: string }) | undefined {
  const known = leadZone(lead);
  if (!known) return undefined;
  const clock = clockIn(known.zone);
  const minute = clock.hour() * 60 + clock.minute();
  const { tone, label } = CALL_WINDOWS.find(({ until }) => minute < until)!;
  return { ...known, tone, label };
}

/** Whether a step is meant for a later part of the lead's day than they are in. */
export function notYetTheirTimeOfDay(
  { time_of_day }: { readonly time_of_day: CadenceStep['time_of_day'] | null },
  lead: Somewhere,
): boolean {
  const known = leadZone(lead);
  const part = PARTS_OF_DAY.findIndex(([name]) => name === time_of_day);
  if (!known || part < 0) return false;
  const hour = clockIn(known.zone).hour();
  return part > PARTS_OF_DAY.findIndex(([, until]) => hour < until);
}
