import { now } from '#core/lib/time.ts';

const WRITTEN = 'YYYY-MM-DD';

/** The days to choose from, counted from today on the person's own clock. */
export const NEXT_WORK_DAYS = {
  snooze_tomorrow: { label: 'Tomorrow', day: () => now().add(1, 'day').format(WRITTEN) },
  /** Which begins the next week, and is never today. */
  snooze_monday: {
    label: 'Next Monday',
    day: () => {
      const today = now();
      return today.add((8 - today.day()) % 7 || 7, 'day').format(WRITTEN);
    },
  },
  snooze_custom: { label: 'Custom Date', day: () => now().format(WRITTEN) },
} as const;

export type NextWorkDay = keyof typeof NEXT_WORK_DAYS;
