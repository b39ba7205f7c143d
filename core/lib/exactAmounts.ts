/** Money, rates and hours, which the backend may write as decimal text. */
const AMOUNTS = new Set([
  ...['amount', 'amount_used', 'invoiced_amount', 'left_amount', 'total', 'total_amount', 'cost', 'fee', 'expense'],
  ...['rate', 'user_rate', 'client_rate', 'default_user_rate', 'default_client_rate'],
  ...['contract_amount', 'contract_rate', 'task_fixed_price', 'fixed_price', 'worker_fixed_payout'],
  ...['hours_used', 'hours_total', 'hours_this_week', 'hours_last_week', 'hours_this_month', 'hours_last_month'],
  ...['budgeted_hours', 'budgeted_amount', 'weekly_hours_limit', 'markup_percent', 'markup_amount'],
  ...['target_margin_pct', 'commission_percent', 'commission_amount'],
  ...['service_fee_percent', 'service_fee_flat', 'service_fee_amount', 'user_payable'],
  ...['time', 'time_rounded', 'invoice_time', 'invoice_time_rounded', 'task_invoice'],
  ...['invoice_amount', 'paid_amount', 'invoice_payments_sum_amount', 'amortized_amount', 'remaining_amount'],
]);

/** Yes or no, which it may write as 1 or 0. */
const FLAGS = new Set(['is_billable', 'is_ai_assisted', 'is_paid', 'is_locked', 'total_locked', 'is_active']);

/** Gives what the server sent about money and time its exact types, wherever in the answer it stands. */
export function exactAmounts<Sent>(sent: Sent): Sent {
  if (Array.isArray(sent)) return sent.map(exactAmounts) as Sent;
  if (typeof sent !== 'object' || sent === null) return sent;
  return Object.fromEntries(Object.entries(sent).map(([name, value]) => [name, exactValue(name, value)])) as Sent;
}

function exactValue(name: string, value: unknown): unknown {
  if (typeof value === 'string' && AMOUNTS.has(name)) return readAmount(value);
  if (typeof value !== 'object' && FLAGS.has(name)) return Boolean(Number(value));
  return exactAmounts(value);
}

/** None for a text that is no number, so that nobody counts with it. */
function readAmount(text: string): number | null {
  const amount = Number(text);
  return text.trim() === '' || Number.isNaN(amount) ? null : amount;
}
