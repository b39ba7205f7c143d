import { loadOnDemand } from '../lib/loadOnDemand.ts';

/** The connection begins only when this is there, so that no event comes before somebody hears it. */
export const loadReceiver = () => loadOnDemand(() => import('./receiveEvents.ts'));
