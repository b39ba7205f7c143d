import { hoursDesigns } from './hoursDesigns.tsx';
import { overageDesigns } from './overageDesigns.tsx';
import { paceDesigns } from './paceDesigns.tsx';
import { projectionDesigns } from './projectionDesigns.tsx';
import { statusDesigns } from './statusDesigns.tsx';
import type { Variant } from './variant.ts';
import { velocityDesigns } from './velocityDesigns.tsx';

/** All designs, in the order of the board. */
export const PROGRESS_VARIANTS: readonly Variant[] = [
  ...statusDesigns,
  ...overageDesigns,
  ...projectionDesigns,
  ...paceDesigns,
  ...velocityDesigns,
  ...hoursDesigns,
];
