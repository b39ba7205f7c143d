import type { TimeOfDay } from '../../records/lead.ts';

/** In their order. */
export const TIMES_OF_DAY: readonly TimeOfDay[] = ['morning', 'afternoon', 'evening'];

/** The hour at which each of them ends. */
const ENDS = [12, 17, 24];

/** The time of day at an hour from 0 to 23, by its place in `TIMES_OF_DAY`: so many have passed. */
export const timeOfDayAt = (hour: number): number => ENDS.findIndex((end) => hour < end);
