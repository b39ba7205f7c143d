import type { FunctionComponent } from 'react';
import type { DueStep } from '#core/records/lead.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface DueStepCardProps {
  readonly open: OpenLead;
  readonly step: DueStep;
  /** Given while there is a call aid. */
  readonly onOpenAid: (() => void) | undefined;
}

/** Where a step gets done: write it, do it, say what came of it. */
export const DueStepCard: FunctionComponent<DueStepCardProps> = () => null;
