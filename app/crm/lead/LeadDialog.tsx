import type { FunctionComponent } from 'react';
import type { Lead } from '#core/records/lead.ts';
import type { DueState } from '../state/useDueSteps.ts';
import type { LeadList } from '../state/useLeadList.ts';

export interface LeadDialogProps {
  readonly id: Lead['id'];
  readonly list: LeadList;
  readonly due: DueState;
  /** Called after a lead was removed, put back or deleted, or that was undone. */
  readonly onRemoval: () => void;
  readonly onClose: () => void;
}

/** Where somebody works on one lead. */
export const LeadDialog: FunctionComponent<LeadDialogProps> = () => null;
