import type { FunctionComponent } from 'react';
import type { OpenLead } from '../lead/useOpenLead.ts';

interface CallAidDrawerProps {
  readonly lead: OpenLead;
  readonly isOpen: boolean;
  readonly onOpenChange: (isOpen: boolean) => void;
  /** Told whether there is anything to show. */
  readonly onAvailable: (isAvailable: boolean) => void;
}

/** What to say to a lead, beside its dialog's tools. It draws the button that opens it, too. */
export const CallAidDrawer: FunctionComponent<CallAidDrawerProps> = () => null;
