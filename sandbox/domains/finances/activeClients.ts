import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Call } from '../../call.ts';
import { visibleClients } from '../company/clients.ts';

/** The clients for whom there is work. */
export const activeClients = (call: Pick<Call, 'records' | 'me'>) =>
  visibleClients(call).filter(({ status }) => ACTIVE_CLIENT_STATUSES.has(status));
