import type { ClientStatus } from '../records/client.ts';

/** Those of clients for whom work goes on. */
export const ACTIVE_CLIENT_STATUSES: ReadonlySet<ClientStatus> = new Set<ClientStatus>([
  'lead',
  'new',
  'active',
  'nurturing',
  'churn-risk',
  'dormant',
]);
export const INACTIVE_CLIENT_STATUSES: ReadonlySet<ClientStatus> = new Set<ClientStatus>(['inactive', 'archived']);
