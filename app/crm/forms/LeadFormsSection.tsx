import type { FunctionComponent } from 'react';

/** Addresses to which forms on the company's own site post. */
export const LeadFormsSection: FunctionComponent = () => null;
