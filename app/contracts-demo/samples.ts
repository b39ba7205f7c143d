/**
 * Supplies the fixed samples that the designs are compared with, and the shape they share. Rows
 * are written as tuples, turned into objects by toSample, and joined in order around the one
 * sample without a cap; the position in that list then becomes the id. The tone is written by
 * hand, not computed from the figures: two rows project 80 percent, one 'warn' and one 'safe'.
 */
export type Tone = 'safe' | 'warn' | 'danger' | 'none';

/** A contract as a progress indicator sees it. */
export interface Sample {
  /**
   * Counts from 1 in the order of the list, so a row put in between shifts the ids after it.
   */
  readonly id: number;
  readonly label: string;
  readonly state: Tone;
  /** Of the limit, used now. */
  readonly percent: number;
  /** Expected at the end of the window. */
  readonly projectedPercent?: number;
  readonly currentHours: number;
  /**
   * Null where no cap or target exists; there is then nothing to take a percent of.
   */
  readonly targetHours: number | null;
  /** By today, at an even pace. */
  readonly shouldBeHours?: number;
  readonly window?: 'week' | 'month' | 'project';
  /** The full figure. */
  readonly metric: string;
  /** A short text, such as the hours that are left. */
  readonly remaining?: string;
}

/**
 * Labels in a tuple do not bind anything: two numbers swapped in a row still compile. Each row
 * needs a projection and a target, so a sample without them cannot be written as a Row.
 */
type Row = readonly [
  label: string,
  state: Tone,
  percent: number,
  projectedPercent: number,
  currentHours: number,
  targetHours: number,
  shouldBeHours: number,
  window: NonNullable<Sample['window']>,
  metric: string,
];

/**
 * These become ids 1 to 7. The percent is hours over target, as in 12 / 15 = 80, and has to be
 * kept in step by hand.
 */
const CAPPED: readonly Row[] = [
  ['Birch & Lamp (weekly cap, heads up)', 'warn', 80, 80, 12, 15, 12, 'week', 'This week: 12 / 15 hrs'],
  ['Kestrel (target, on track)', 'safe', 40, 95, 8, 20, 8.5, 'month', 'This month: $800 / $2000 target'],
  ['Trail signs (over the weekly cap)', 'danger', 110, 110, 16.5, 15, 15, 'week', 'This week: 16.5 / 15 hrs'],
  ['Author pages (fixed price, profitable)', 'safe', 55, 90, 22, 40, 22, 'project', '22 hrs • $4000 • $2350 profit'],
  ['Shop move (fixed price, losing money)', 'danger', 130, 130, 65, 50, 50, 'project', '65 hrs • $3000 • $-575 profit'],
  ['Mountain rescue (at cost)', 'safe', 30, 80, 6, 20, 7.5, 'month', 'This month: 6 / 20 hrs'],
  ['Care plan (retainer near its limit)', 'warn', 94, 100, 18.8, 20, 18.8, 'month', 'This month: 18.8 / 20 hrs'],
];
/**
 * These become ids 9 to 13, after the uncapped sample. Percents are rounded: 10 / 15 is written as
 * 67.
 */
const RETAINED: readonly Row[] = [
  ['Print room (way over, 145%)', 'danger', 145, 145, 21.8, 15, 15, 'week', 'This week: 21.8 / 15 hrs'],
  ['Harbour office (retainer behind pace)', 'warn', 20, 60, 4, 20, 6.7, 'month', 'This month: 4 / 20 hrs'],
  ['Guest house (retainer way behind)', 'danger', 8, 22, 1.6, 20, 7.3, 'month', 'This month: 1.6 / 20 hrs'],
  ['Juniper Press (retainer on pace)', 'safe', 45, 98, 9, 20, 9.2, 'month', 'This month: 9 / 20 hrs'],
  ['Winter sale (cap, projected over)', 'warn', 67, 155, 10, 15, 6.5, 'week', 'This week: 10 / 15 hrs, projecting 23'],
];

/**
 * Becomes id 8. It leaves out the projection and `shouldBeHours`, which makes it the case for the
 * fallbacks of the designs.
 */
const UNCAPPED: Omit<Sample, 'id'> = {
  label: 'Map room (plain hourly, no cap)',
  state: 'none',
  percent: 0,
  currentHours: 5,
  targetHours: null,
  metric: 'This month: 5 hrs (last: 7)',
};

/**
 * The order of the names has to match Row. `remaining` is not set, so the designs show their text
 * for a missing one.
 */
const toSample = (row: Row): Omit<Sample, 'id'> => {
  const [label, state, percent, projectedPercent, currentHours, targetHours, shouldBeHours, window, metric] = row;
  return { label, state, percent, projectedPercent, currentHours, targetHours, shouldBeHours, window, metric };
};

/** Every situation that an indicator has to tell from the others. */
export const MOCK_CONTRACT_ROWS: readonly Sample[] = [...CAPPED.map(toSample), UNCAPPED, ...RETAINED.map(toSample)].map(
  (sample, at) => ({ id: at + 1, ...sample }),
);
