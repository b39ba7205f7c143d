import { dayIn } from '#core/lib/time.ts';
import type { Lead } from '#core/records/lead.ts';
import type { UnsentText } from '#core/session/unsentTexts.ts';

type Run = Pick<Lead, 'cadence_started_on'>;

/** In which run of a lead's sequence something is written: kept with what is typed for a step. */
export function writtenIn({ cadence_started_on }: Run) {
  const start = cadence_started_on ?? '';
  const today = dayIn(0);
  return { start, day: start > today ? start : today }; // the server may live ahead of us
}

/** Whether it was written for an earlier run. One that was only moved to another day has begun before. */
export const isOfFormerRun = ({ data }: UnsentText, { cadence_started_on }: Run): boolean =>
  typeof data?.day === 'string' && (cadence_started_on ?? '') > data.day;

/** Whether it was written in this run, whose days have not been moved since. */
export const isOfThisRun = ({ data }: UnsentText, { cadence_started_on }: Run): boolean =>
  cadence_started_on !== null && data?.start === cadence_started_on;
