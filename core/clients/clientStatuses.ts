import type { ClientStatus } from '../records/client.ts';

/** What people call the status of a client, in the order in which it is chosen. */
export const CLIENT_STATUSES: Readonly<Record<ClientStatus, string>> = {
  lead: 'Lead',
  new: 'New',
  active: 'Active',
  nurturing: 'Nurturing',
  'churn-risk': 'Churn risk',
  dormant: 'Dormant',
  inactive: 'Inactive',
  archived: 'Archived',
};
