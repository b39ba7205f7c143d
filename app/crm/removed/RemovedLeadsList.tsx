import type { FunctionComponent } from 'react';
import type { Lead } from '#core/records/lead.ts';

interface RemovedLeadsListProps {
  /** Changes whenever a lead was removed or taken back elsewhere on the page. */
  readonly version: number;
  readonly onOpenLead: (id: Lead['id']) => void;
  /** Called once a lead is back on the list. */
  readonly onRestored: () => void;
}

export const RemovedLeadsList: FunctionComponent<RemovedLeadsListProps> = () => null;
