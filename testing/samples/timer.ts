/*
 * Makes timer records for tests in two ways: one lays the given fields over a complete default
 * record, the other derives a stored record from an edited one, turning ids into numbers and
 * untouched choices into null.
 */
import type { Amount } from '#core/records/amount.ts';
import type { Timer } from '#core/records/timer.ts';
import type { EditedTimer } from '#core/services/timers.ts';
import { ME, MY_USER_ID } from './person.ts';

/** An hour of the signed-in person's, on nothing yet. */
export function sampleTimer(fields: Partial<Timer> = {}): Timer {
  // `fields` is spread last, so it wins over each default, and a field passed as undefined
  // replaces its default too.
  return {
    id: 1,
    status: 'paused',
    created_at: '2026-01-05 09:00:00',
    restarted_at: null,
    duration: 3600,
    report_at: '2026-01-05 09:00:00',
    reviewed_at: null,
    reviewed_by_company_user_id: null,
    task_id: null,
    task_title: null,
    task_status: null,
    task_fixed_price: null,
    task_project_contract_id: null,
    project_id: null,
    project_name: null,
    client_id: null,
    client_name: null,
    company_user_id: ME,
    user_id: MY_USER_ID,
    user_rate: null,
    client_rate: null,
    default_user_rate: null,
    default_client_rate: null,
    user: { default_user_rate: null },
    is_billable: true,
    is_ai_assisted: false,
    is_paid: false,
    notes: null,
    invoice_notes: null,
    admin_notes: null,
    contract_id: null,
    effective_contract_id: null,
    project_contract_id: null,
    contract_type: null,
    contract_name: null,
    contract_amount: null,
    contract_rate: null,
    invoice_id: null,
    invoice_duration: null,
    invoice_time: null,
    invoice_time_rounded: null,
    time_rounded: 1,
    invoiced_at: null,
    exported_at: null,
    ...fields,
  };
}

/** What the server makes of a timer that it was sent: numbers of texts, and none where nothing was chosen. */
export function savedTimer(sent: EditedTimer): Timer {
  // The spread comes first so that the converted fields below replace the sent ones. `||` makes
  // both an empty text and 0 null.
  return {
    ...sent,
    company_user_id: Number(sent.company_user_id),
    user_id: Number(sent.user_id),
    contract_id: sent.contract_id || null,
    invoice_id: sent.invoice_id || null,
    client_rate: toRate(sent.client_rate),
    user_rate: toRate(sent.user_rate),
  };
}

/**
 * Blank is sorted out before `Number`, which would make 0 of it, a real rate. So '12.5' gives
 * 12.5, '0' gives 0 and '' gives null.
 */
const toRate = (typed: Amount | null = null) => (typed === null || typed === '' ? null : Number(typed));
