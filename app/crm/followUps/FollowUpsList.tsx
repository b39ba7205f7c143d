import type { FunctionComponent } from 'react';
import type { Lead } from '#core/records/lead.ts';
import type { DueState } from '../state/useDueSteps.ts';
import type { LeadList } from '../state/useLeadList.ts';

interface FollowUpsListProps {
  readonly list: LeadList;
  readonly due: DueState;
  readonly onOpenLead: (id: Lead['id']) => void;
}

/** Whom to call now, and what was promised. */
export const FollowUpsList: FunctionComponent<FollowUpsListProps> = () => null;
