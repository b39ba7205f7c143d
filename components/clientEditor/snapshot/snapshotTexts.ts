import { counted } from '#core/lib/counted.ts';
import type { ClientSnapshot } from '#core/records/client.ts';

/** What stands below the figures, and what is none: when somebody last wrote. */
export function snapshotTexts(snapshot: ClientSnapshot) {
  const { past_due_count: late, past_due_oldest_days: oldest, unpaid_count: unpaid } = snapshot;
  return {
    pastDue: late > 0 ? counted(late, 'invoice') + (oldest ? `, oldest ${oldest}d` : '') : 'None past due',
    unpaid: unpaid > 0 ? counted(unpaid, 'unpaid invoice') : 'All settled',
    lastActivity: lastActivity(snapshot),
  };
}

function lastActivity({ last_activity_at: last, days_since_activity: days }: ClientSnapshot): string {
  if (!last) return 'No activity yet';
  if (!days) return 'Today';
  return days === 1 ? 'Yesterday' : `${days} days ago`;
}
