import { ACTIVE_CLIENT_STATUSES, INACTIVE_CLIENT_STATUSES } from '../lib/clientStatuses.ts';
import type { ClientStatus } from '../records/client.ts';

interface StatusTag {
  readonly label: string;
  readonly badge: string;
}

/** How each status stands beside a client's name. That of an active one needs no word. */
export const CLIENT_STATUS_TAGS: Readonly<Partial<Record<ClientStatus, StatusTag>>> = {
  lead: { label: 'Lead', badge: 'badge-warning' },
  new: { label: 'New', badge: 'badge-info' },
  nurturing: { label: 'Nurturing', badge: 'badge-info' },
  'churn-risk': { label: 'Churn risk', badge: 'badge-warning' },
  dormant: { label: 'Dormant', badge: '' },
  inactive: { label: 'Inactive', badge: '' },
  archived: { label: 'Archived', badge: '' },
};

/** As forms offer them. */
export const CLIENT_STATUS_CHOICES = (
  [...ACTIVE_CLIENT_STATUSES, ...INACTIVE_CLIENT_STATUSES] as readonly ClientStatus[]
).map((value) => ({ value, label: CLIENT_STATUS_TAGS[value]?.label ?? 'Active' }));
