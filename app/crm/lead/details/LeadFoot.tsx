import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** How working on a lead ends. */
export const LeadFoot: FunctionComponent<{ readonly open: OpenLead }> = () => null;
