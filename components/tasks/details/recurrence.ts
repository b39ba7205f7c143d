/*
 * Describes when a task comes again and checks the number that belongs to it. The number stays
 * text as typed, so that a half-typed or wrong one can be held and compared. intervalRange decides
 * from the type and the schedule whether a number is needed and how large it may be, and
 * findIntervalError measures the text against that.
 */
import { isEqualObject } from '#core/lib/equality.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskData } from '../open/taskData.ts';

/** When a task comes again, with its number as typed. */
export type Recurrence = Pick<
  TaskData,
  'recurrence_type' | 'recurrence_interval' | 'recurrence_unit' | 'recurrence_schedule'
>;

type Schedule = NonNullable<Task['recurrence_schedule']>;

/**
 * Picks out the four fields, so that a whole TaskData can be passed in and its other fields don't
 * count in a comparison.
 */
export const recurrenceOf = ({
  recurrence_type,
  recurrence_interval,
  recurrence_unit,
  recurrence_schedule,
}: Recurrence): Recurrence => ({ recurrence_type, recurrence_interval, recurrence_unit, recurrence_schedule });

/**
 * Compares the number as text: '1' and '01' are different here, though both stand for 1.
 */
export const isSameRecurrence = (one: Recurrence, other: Recurrence) =>
  isEqualObject(recurrenceOf(one), recurrenceOf(other));

/**
 * The null type is what marks a task that doesn't repeat. The first choices below spread this, so
 * that fields which their kind doesn't use are empty.
 */
export const NEVER: Recurrence = {
  recurrence_type: null,
  recurrence_interval: '',
  recurrence_unit: null,
  recurrence_schedule: null,
};

/** What each kind begins with. */
export const FIRST_CHOICES = {
  after_completion: {
    ...NEVER,
    recurrence_type: 'after_completion',
    recurrence_interval: '1',
    recurrence_unit: 'days',
  },
  fixed_schedule: { ...NEVER, recurrence_type: 'fixed_schedule', recurrence_schedule: 'first_of_month' },
} as const satisfies Record<NonNullable<Task['recurrence_type']>, Recurrence>;

export const SCHEDULES: Readonly<Record<Schedule, { readonly label: string; readonly first: string }>> = {
  first_of_month: { label: 'First of month', first: '' },
  days_from_end: { label: 'Days from end of month', first: '0' },
  day_of_week: { label: 'Day of week', first: '1' },
  day_of_month: { label: 'Day of month', first: '1' },
};

export const UNITS = ['days', 'weeks', 'months', 'years'] as const;

export const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const;

/** The least and the most that the number can be; none where there is no number. */
export function intervalRange({
  recurrence_type,
  recurrence_schedule,
}: Recurrence): readonly [number, number] | undefined {
  // The type is looked at first, so a schedule left over beside it has no effect.
  if (recurrence_type === 'after_completion') return [1, 999];
  if (recurrence_schedule === 'days_from_end') return [0, 30];
  return recurrence_schedule === 'day_of_month' ? [1, 31] : undefined;
}

/** What is wrong with the typed number; nothing when it can be sent. */
export function findIntervalError(recurrence: Recurrence): string | undefined {
  const [least, most] = intervalRange(recurrence) ?? [];
  // A comparison with undefined, not a test for falsy, because 0 is the least for days from the
  // end of the month.
  if (least === undefined) return undefined;
  const typed = recurrence.recurrence_interval.trim();
  // The digits are tested before Number is used, because Number('') is 0 and an empty field would
  // pass for the range from 0 to 30. The pattern also refuses '-1' and '1.5', while '1000' passes
  // it and fails on the most, 999.
  const isFine = /^\d+$/.test(typed) && Number(typed) >= least && Number(typed) <= most!;
  return isFine ? undefined : `Enter a whole number from ${least} to ${most}.`;
}
