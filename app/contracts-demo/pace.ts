import { type Fill, PALETTE } from './palette.ts';
import type { Sample, Tone } from './samples.ts';

interface Pace {
  /** Percent of the window that has passed; null without a projection. */
  readonly elapsed: number | null;
  /** Percent of the limit that an even pace would have used by today. */
  readonly shouldBe?: number;
  /** Of what is used to what should be. */
  readonly ratio: number | null;
  readonly state: Tone;
}

export function paceOf(percent: number, projectedPercent: number | undefined): Pace {
  if (projectedPercent === undefined) return { elapsed: null, ratio: null, state: 'safe' };
  const elapsed = projectedPercent > 0 ? (percent / projectedPercent) * 100 : 0;
  if (elapsed <= 0) return { elapsed: 0, ratio: 0, state: 'none' };
  const ratio = percent / elapsed;
  return { elapsed, shouldBe: elapsed, ratio, state: ratio >= 1 ? 'safe' : ratio >= 0.85 ? 'warn' : 'danger' };
}

interface PaceColor {
  readonly fill: Fill;
  readonly hex: string;
  readonly label: string;
}

const PACES: readonly (readonly [isWithin: (ratio: number) => boolean, fill: Fill, label: string])[] = [
  [(ratio) => ratio < 0.7, 'blue', 'well behind'],
  [(ratio) => ratio < 0.95, 'sky', 'slightly behind'],
  [(ratio) => ratio <= 1.1, 'green', 'on pace'],
  [(ratio) => ratio <= 1.3, 'amber', 'ahead of pace'],
  [() => true, 'amber', 'way ahead'],
];

export function paceColor(percent: number, projectedPercent: number | undefined): PaceColor {
  const { shouldBe } = paceOf(percent, projectedPercent);
  if (!shouldBe) return { fill: 'grey', hex: PALETTE.grey, label: '' };
  const [, fill, label] = PACES.find(([isWithin]) => isWithin(percent / shouldBe))!;
  return { fill, hex: PALETTE[fill], label };
}

/** What the hours come to at the end of the window, if they go on as until now. */
export function projectedHours(
  currentHours: Sample['currentHours'] | undefined,
  targetHours: Sample['targetHours'] | undefined,
  shouldBeHours: Sample['shouldBeHours'],
): number {
  if (!currentHours || !targetHours || !shouldBeHours) return currentHours ?? 0;
  const elapsed = shouldBeHours / targetHours;
  return elapsed > 0 ? currentHours / elapsed : currentHours;
}
