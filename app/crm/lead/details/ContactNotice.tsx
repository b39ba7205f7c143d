import type { FunctionComponent } from 'react';
import type { OpenLead } from '../useOpenLead.ts';

/** Says what to know before anybody contacts the lead. */
export const ContactNotice: FunctionComponent<{ readonly open: OpenLead }> = () => null;
