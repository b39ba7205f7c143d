import type { FunctionComponent } from 'react';

/** The ads that leads came in with. */
export const CreativesSection: FunctionComponent = () => null;
