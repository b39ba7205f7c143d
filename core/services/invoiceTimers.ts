import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import type { Contract } from '../records/contract.ts';
import type { InvoiceLine, InvoiceNumber } from '../records/invoice.ts';
import { amount, list, neededNumber, record } from '../records/record.ts';
import type { Task } from '../records/task.ts';

/** A timer behind the line of its task. */
export interface TaskTimer {
  readonly id: number;
  readonly report_at: string | null;
  readonly user_name: string | null;
  readonly notes: string | null;
  readonly duration_hours: number | null;
  readonly invoice_duration_hours: number | null;
}

const taskTimer = record<TaskTimer>({ id: neededNumber, duration_hours: amount, invoice_duration_hours: amount });

export type InvoiceLineChanges =
  | (Partial<
      Pick<InvoiceLine, 'report_at' | 'invoice_notes' | 'client_rate' | 'invoice_duration' | 'is_billable' | 'task_id'>
    > & {
      /** The line stands for all time of its task. */
      readonly is_task?: true;
    })
  /** Takes the line off its invoice. */
  | {
      readonly invoice_id: '';
      readonly real_invoice_id: '';
      /** Takes off all that the line's contract bills there: its price with its time. */
      readonly contract_id?: Contract['id'];
    };

interface ChosenTimers {
  /** Their ids, joined by commas. */
  readonly timers: string;
}

export function getInvoiceTaskTimers(number: InvoiceNumber, taskId: Task['id']) {
  return api.expecting({ timers: list(taskTimer) }).get(apiPath`invoice/${number}/task-timers/${taskId}`);
}

export function saveInvoiceTimer(lineId: InvoiceLine['id'], changes: InvoiceLineChanges) {
  return api.post(apiPath`invoice-timer/${lineId}/save`, changes, jsonBody);
}

/** Sets what clients pay for an hour of these timers. */
export function adjustClientRate(change: ChosenTimers & { readonly client_rate: Amount }) {
  return api.post('timers/adjust-client-rate', change);
}

/** Sets what workers earn for an hour of these timers. */
export function adjustUserRate(change: ChosenTimers & { readonly user_rate: Amount }) {
  return api.post('timers/adjust-user-rate', change);
}
