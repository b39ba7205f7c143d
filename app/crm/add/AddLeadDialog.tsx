import type { FunctionComponent } from 'react';
import type { Lead } from '#core/records/lead.ts';

interface AddLeadDialogProps {
  readonly onClose: () => void;
  /** Called as soon as the server has the lead, also where its sequence has failed. */
  readonly onAdded: (lead: Lead) => void;
}

export const AddLeadDialog: FunctionComponent<AddLeadDialogProps> = () => null;
