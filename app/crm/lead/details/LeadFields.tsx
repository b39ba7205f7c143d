import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** The details as fields. */
export const LeadFields: FunctionComponent<{ readonly open: OpenLead }> = () => null;
