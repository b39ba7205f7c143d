/**
 * Money, rates and hours, which the backend may write as decimal text.
 * `estimate` is none of them: a project's is free text. A client payment's `amount` is put back by its service.
 */
const AMOUNTS = `
  amount amount_used invoiced_amount left_amount total total_amount cost fee expense sum
  rate user_rate client_rate default_user_rate default_client_rate default_multiplier
  contract_amount contract_rate task_fixed_price fixed_price worker_fixed_payout
  hours_used hours_total hours_this_week hours_last_week hours_this_month hours_last_month
  hours owner_hours owner_amount billable_amount total_hours voided_amount
  budgeted_hours budgeted_amount weekly_hours_limit markup_percent markup_amount
  limit used hours_limit headroom_pct target_margin_pct commission_percent commission_amount
  service_fee_percent service_fee_flat service_fee_amount user_payable
  time time_rounded invoice_time invoice_time_rounded task_invoice duration_hours invoice_duration_hours
  invoice_amount paid_amount invoice_payments_sum_amount amortized_amount remaining_amount remaining amount_added
  past_due_amount unpaid_amount ai_time_multiplier
  display_balance subtotal cash_on_hand credit_card_debt accounts_receivable accounts_payable net_liquid
`;

/** Records that hold an amount under each of their keys: a month, a year or a kind of expense. */
const AMOUNTS_BY_KEY = 'labor_cost paid_billable total_billable non_invoiced_amounts profits by_kind';

/** Yes or no, which it may write as 1 or 0. */
const FLAGS = `
  is_billable is_ai_assisted is_paid is_locked total_locked is_active is_default excluded is_invoiced fully_amortized
  worker_payout_approved email_on_invoice_paid is_featured
`;

type Read = (value: unknown) => unknown;

const READ = new Map<string, Read>([
  ...named(AMOUNTS, readAmount),
  ...named(AMOUNTS_BY_KEY, (value) => mapFields(value, () => readAmount)),
  ...named(FLAGS, (value) => (typeof value === 'object' ? value : Boolean(Number(value)))),
]);

/** Gives what the server sent about money and time its exact types, wherever in the answer it stands. */
export function exactAmounts<Sent>(sent: Sent): Sent {
  if (Array.isArray(sent)) return sent.map(exactAmounts) as Sent;
  return mapFields(sent, (name) => READ.get(name) ?? exactAmounts);
}

function named(names: string, read: Read): [string, Read][] {
  return names
    .trim()
    .split(/\s+/)
    .map((name) => [name, read]);
}

/** Lists of thousands of tasks come through here: copying a record and writing into the copy is the quickest way. */
function mapFields<Sent>(sent: Sent, readerOf: (name: string) => Read): Sent {
  if (typeof sent !== 'object' || sent === null) return sent;
  const copy = { ...sent } as Record<string, unknown>;
  for (const name in copy) copy[name] = readerOf(name)(copy[name]);
  return copy as Sent;
}

/** None for a text that is no number, so that nobody counts with it. */
function readAmount(value: unknown): unknown {
  if (typeof value !== 'string') return exactAmounts(value);
  const amount = Number(value);
  return value.trim() === '' || Number.isNaN(amount) ? null : amount;
}
