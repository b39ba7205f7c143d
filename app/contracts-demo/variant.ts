import type { ReactNode } from 'react';
import type { ToneStyle } from './palette.ts';
import type { Sample } from './samples.ts';

/** A candidate for the indicator. */
export interface Variant {
  readonly key: string;
  readonly name: string;
  /** `s` is the look of the sample's tone. */
  readonly draw: (sample: Sample, s: ToneStyle) => ReactNode;
}
