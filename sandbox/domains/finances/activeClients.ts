import type { Call } from '../../call.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { visibleClients } from '../company/clients.ts';

const ACTIVE: readonly ClientRow['status'][] = ['active', 'new', 'churn-risk'];

/** The clients for whom there is work. */
export const activeClients = (call: Pick<Call, 'records' | 'me'>) =>
  visibleClients(call).filter(({ status }) => ACTIVE.includes(status));
