import type { Commitment } from '#core/records/planning.ts';

/** An open promise of the signed-in owner; `fields` are what a test is about. */
export function sampleCommitment(fields: Partial<Commitment> = {}): Commitment {
  return {
    id: 1,
    description: 'Send the plan for the spring catalogue',
    status: 'open',
    due_date: null,
    made_by_company_user_id: 1001,
    made_by: { id: 1001, name: 'Mara Lindqvist' },
    made_to_company_user_id: null,
    made_to: null,
    project_id: null,
    project: null,
    client_id: null,
    client: null,
    task_id: null,
    task: null,
    updated_at: '2026-03-02 09:00:00',
    ...fields,
  };
}
