import { readDay } from '#core/lib/time.ts';

/** "January 2027" for "2027-01" */
export const monthName = (month: string) => readDay(`${month}-01`)!.format('MMMM YYYY');
