import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** What was promised. */
export const NextActivity: FunctionComponent<{ readonly open: OpenLead }> = () => null;
