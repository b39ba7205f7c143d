import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** How to reach the lead, and what their clocks show. */
export const ContactLine: FunctionComponent<{ readonly open: OpenLead }> = () => null;
