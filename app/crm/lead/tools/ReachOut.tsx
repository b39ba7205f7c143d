import type { FunctionComponent } from 'react';
import type { DueStep, LeadChannel } from '#core/records/lead.ts';
import type { OpenLead } from '../useOpenLead.ts';

interface ReachOutProps {
  readonly open: OpenLead;
  /** The next step, whose message an e-mail begins with. */
  readonly next: DueStep | undefined;
  /** Called when a way was taken: it is logged next. */
  readonly onUse: (channel: LeadChannel) => void;
}

/** The ways to a lead: call, text, WhatsApp and e-mail. */
export const ReachOut: FunctionComponent<ReachOutProps> = () => null;
