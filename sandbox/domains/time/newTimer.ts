/*
 * Gives new timers and items that are shown as timers one complete set of starting values, which
 * callers spread and then override.
 */
import type { TimerRow } from './timerRecords.ts';

/** A timer of somebody's on which nothing has been tracked yet. */
export function newTimer(id: number, company_user_id: number, created_at: string): TimerRow {
  // It starts paused and billable, and is reported at the time it was created until somebody moves
  // it.
  return {
    id,
    status: 'paused',
    created_at,
    restarted_at: null,
    duration: 0,
    report_at: created_at,
    reviewed_at: null,
    reviewed_by_company_user_id: null,
    task_id: null,
    project_id: null,
    client_id: null,
    company_user_id,
    user_rate: null,
    client_rate: null,
    is_billable: true,
    is_ai_assisted: false,
    is_paid: false,
    payment_id: null,
    paid_rate: null,
    task_line: null,
    notes: null,
    invoice_notes: null,
    admin_notes: null,
    contract_id: null,
    invoice_id: null,
    invoice_duration: null,
    invoiced_at: null,
    exported_at: null,
  };
}
