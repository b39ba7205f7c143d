import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** Where the lead came from, and standing notes. */
export const LeadOrigin: FunctionComponent<{ readonly open: OpenLead }> = () => null;
