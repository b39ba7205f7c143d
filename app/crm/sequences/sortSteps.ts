import { TIMES_OF_DAY } from '#core/lib/leads/timesOfDay.ts';
import type { CadenceStep } from '#core/records/lead.ts';

type Timed = Pick<CadenceStep, 'day_offset' | 'time_of_day'>;

const placeOf = ({ day_offset, time_of_day }: Timed) =>
  day_offset * TIMES_OF_DAY.length + TIMES_OF_DAY.indexOf(time_of_day);

/** In the order in which a lead meets them. Those of one part of a day keep theirs. */
export const sortSteps = <Step extends Timed>(steps: readonly Step[]): readonly Step[] =>
  [...steps].sort((one, other) => placeOf(one) - placeOf(other));
