/** What several tables send. */

export const file = (name: string) => new File(['content'], name);

/** A file that a chat message carries. */
export const attachment = {
  url: 'a/plan.pdf',
  thumbnail: null,
  type: 'application/pdf',
  name: 'plan.pdf',
};

/** A contract as its form holds it: texts as typed. */
export const contractForm = {
  name: 'Care & support',
  type: 'retainer',
  amount: '1500.00',
  rate: '150',
  markup_percent: '',
  markup_amount: '',
  budgeted_hours: '10',
  budgeted_amount: '',
  weekly_hours_limit: '',
  start_date: '2026-03-01',
  end_date: '',
  notes: '',
  attachment_url: 'https://demo.test/signed.pdf',
  attachment_label: 'Signed',
  is_default: false,
  rate_effective_date: '2026-04-01',
  period: 'monthly',
  target_margin_pct: '',
  commission_percent: '5',
  commission_recipient_type: 'external',
  commission_recipient_id: '',
  commission_recipient_email: 'bo@demo.test',
  commission_recipient_name: 'Bo',
} as const;

/**
 * Amounts here are numbers and missing values are null, unlike contractForm, where they are typed
 * texts and ''. The first milestone has a fraction, 900.5, and an end date; the second has null
 * for both. Because of "as const" the inner list is readonly too, so a function that asks for a
 * mutable array does not accept it.
 */
export const milestones = {
  name: 'Relaunch',
  milestones: [
    { name: 'Design', type: 'fixed_price', amount: 900.5, rate: null, end_date: '2026-04-30', notes: null },
    { name: 'Care', type: 'at_cost', amount: null, rate: null, end_date: null, notes: null },
  ],
} as const;
