import type { ContractRow } from './contractRecords.ts';

/** A contract of nobody without any terms. */
export const blankContract: Omit<ContractRow, 'id' | 'created_at' | 'rates'> = {
  client_id: null,
  project_id: null,
  name: null,
  type: 'hourly',
  period: 'monthly',
  end_date: null,
  status: 'active',
  is_default: false,
  notes: null,
  attachment_url: null,
  attachment_label: null,
  markup_percent: null,
  markup_amount: null,
  budgeted_hours: null,
  budgeted_amount: null,
  weekly_hours_limit: null,
  target_margin_pct: null,
  commission_percent: null,
  commission_recipient_type: null,
  commission_recipient_id: null,
  commission_recipient_email: null,
  commission_recipient_name: null,
  offering_id: null,
  deleted_at: null,
};
