import type { FunctionComponent } from 'react';

/** How new leads are followed up, step by step. */
export const SequencesSection: FunctionComponent = () => null;
