import type { OwnerSummary } from '#core/records/ownerSummary.ts';

/** Nothing waits for the owner. */
export function sampleOwnerSummary(fields: Partial<OwnerSummary> = {}): OwnerSummary {
  return {
    sections: {
      since_last_login: {
        has_activity: false,
        totals: { new_comments: 0, status_changes: 0, payments: 0, invoices: 0 },
      },
      start_here: [],
      blocked: [],
      priority: [],
      waiting_on_me: [],
      in_review: [],
      client_attention: [],
      past_due: [],
    },
    totals: { start_here: 0, priority: 0, client_attention: 0, past_due: 0, past_due_amount: 0 },
    computed_at: '2026-03-02 10:00:00',
    ...fields,
  };
}
