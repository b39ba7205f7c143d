import type { FunctionComponent } from 'react';
import type { Lead } from '#core/records/lead.ts';
import type { LeadList } from '../state/useLeadList.ts';

interface LeadBoardProps {
  readonly list: LeadList;
  readonly onOpen: (id: Lead['id']) => void;
}

/** The leads by their stage, which a card takes on from the column that it is dropped on. */
export const LeadBoard: FunctionComponent<LeadBoardProps> = () => null;
