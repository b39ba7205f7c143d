/*
 * Names the preset periods and counts their days back from today.
 */
import { now } from '#core/lib/time.ts';

/**
 * The buttons follow the order of these keys.
 */
export const PRESETS = {
  '1year': { name: '1 Year', months: 12 },
  '6months': { name: '6 Months', months: 6 },
  '3months': { name: '3 Months', months: 3 },
} as const;

export type Preset = keyof typeof PRESETS;

/** Days, "YYYY-MM-DD". */
export interface GraphPeriod {
  readonly preset: Preset | 'period';
  readonly start: string;
  readonly end: string;
}

/** The time until today. */
export function presetPeriod(preset: Preset): GraphPeriod {
  // Read once for both ends. On 2026-05-15, '3months' starts on 2026-02-15 and so touches four
  // calendar months.
  const today = now();
  return {
    preset,
    start: today.subtract(PRESETS[preset].months, 'month').format('YYYY-MM-DD'),
    end: today.format('YYYY-MM-DD'),
  };
}
