import type { FunctionComponent } from 'react';
import type { Cadence } from '#core/records/lead.ts';
import type { DueSteps } from '#core/services/sequences.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface LeadHistoryProps {
  readonly open: OpenLead;
  /** Of all leads; none while it isn't known. */
  readonly due: DueSteps | undefined;
  readonly sequences: readonly Cadence[];
  /** Given while there is a call aid. */
  readonly onOpenAid: (() => void) | undefined;
}

/** What has happened with a lead by day, what comes next, and what they say. */
export const LeadHistory: FunctionComponent<LeadHistoryProps> = () => null;
