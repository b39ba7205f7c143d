import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** The sequence that a lead is on, or the way onto one. */
export const SequenceRow: FunctionComponent<{ readonly open: OpenLead }> = () => null;
