/**
 * Money, rates and hours, which the backend may write as decimal text.
 * `estimate` is none of them: a project's is free text. A client payment's `amount` is put back by its service.
 */
const AMOUNTS = new Set([
  ...[
    'amount',
    'amount_used',
    'invoiced_amount',
    'left_amount',
    'total',
    'total_amount',
    'cost',
    'fee',
    'expense',
    'sum',
  ],
  ...['rate', 'user_rate', 'client_rate', 'default_user_rate', 'default_client_rate', 'default_multiplier'],
  ...['contract_amount', 'contract_rate', 'task_fixed_price', 'fixed_price', 'worker_fixed_payout'],
  ...['hours_used', 'hours_total', 'hours_this_week', 'hours_last_week', 'hours_this_month', 'hours_last_month'],
  ...['hours', 'owner_hours', 'owner_amount', 'billable_amount', 'total_hours', 'voided_amount'],
  ...['budgeted_hours', 'budgeted_amount', 'weekly_hours_limit', 'markup_percent', 'markup_amount'],
  ...['limit', 'used', 'hours_limit', 'headroom_pct'],
  ...['target_margin_pct', 'commission_percent', 'commission_amount'],
  ...['service_fee_percent', 'service_fee_flat', 'service_fee_amount', 'user_payable'],
  ...['time', 'time_rounded', 'invoice_time', 'invoice_time_rounded', 'task_invoice'],
  ...['duration_hours', 'invoice_duration_hours'],
  ...[
    'invoice_amount',
    'paid_amount',
    'invoice_payments_sum_amount',
    'amortized_amount',
    'remaining_amount',
    'remaining',
  ],
]);

/** Records that hold an amount under each of their keys: a month, a year or a kind of expense. */
const AMOUNTS_BY_KEY = new Set([
  ...['labor_cost', 'paid_billable', 'total_billable', 'non_invoiced_amounts', 'profits', 'by_kind'],
]);

/** Yes or no, which it may write as 1 or 0. */
const FLAGS = new Set([
  ...['is_billable', 'is_ai_assisted', 'is_paid', 'is_locked', 'total_locked', 'is_active', 'is_default', 'excluded'],
  ...['is_invoiced', 'fully_amortized', 'worker_payout_approved'],
]);

/** Gives what the server sent about money and time its exact types, wherever in the answer it stands. */
export function exactAmounts<Sent>(sent: Sent): Sent {
  if (Array.isArray(sent)) return sent.map(exactAmounts) as Sent;
  return mapFields(sent, exactValue);
}

function exactValue(name: string, value: unknown): unknown {
  if (typeof value === 'string' && AMOUNTS.has(name)) return readAmount(value);
  if (typeof value !== 'object' && FLAGS.has(name)) return Boolean(Number(value));
  if (AMOUNTS_BY_KEY.has(name)) return mapFields(value, (_, amount) => exactValue('amount', amount));
  return exactAmounts(value);
}

function mapFields<Sent>(sent: Sent, map: (name: string, value: unknown) => unknown): Sent {
  if (typeof sent !== 'object' || sent === null) return sent;
  return Object.fromEntries(Object.entries(sent).map(([name, value]) => [name, map(name, value)])) as Sent;
}

/** None for a text that is no number, so that nobody counts with it. */
function readAmount(text: string): number | null {
  const amount = Number(text);
  return text.trim() === '' || Number.isNaN(amount) ? null : amount;
}
