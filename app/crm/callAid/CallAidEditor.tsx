import type { FunctionComponent } from 'react';

/** What to say on a sales call, to be written. */
export const CallAidEditor: FunctionComponent = () => null;
