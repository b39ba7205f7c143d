/*
 * Holds two tables about the fields of the contract form. The first groups fields that belong
 * together under one label, with a function that puts their values into words where there are
 * several fields or the raw value wouldn't read well. The second gives the kind of money that a
 * field reveals; a field without an entry, such as `budgeted_hours`, has no kind.
 */
import { contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** What people see as one thing in the form, for words that come back. */
export const formParts: readonly FormPart<ContractFormValues>[] = [
  { label: 'Name', fields: ['name'] },
  { label: 'Type', fields: ['type'], words: ({ type }) => contractTypeLabel(type) },
  // What a retainer costs follows from the others.
  {
    label: 'Price',
    fields: ['amount', 'rate', 'budgeted_hours'],
    // Empty texts drop out before the join: an amount of 500 and a rate of 50 give "$500, $50/hr",
    // and the rate alone gives "$50/hr".
    words: ({ amount, rate }) => [amount && `$${amount}`, rate && `$${rate}/hr`].filter(Boolean).join(', '),
  },
  {
    label: 'Markup',
    fields: ['markup_percent', 'markup_amount'],
    // `changeForm` empties one of the two when the other is typed, so the first that is filled
    // speaks for both.
    words: ({ markup_percent, markup_amount }) => markup_percent || markup_amount,
  },
  { label: 'Effective on', fields: ['rate_effective_date'] },
  { label: 'Period', fields: ['period'] },
  { label: 'Budget', fields: ['budgeted_amount'] },
  { label: 'Target margin %', fields: ['target_margin_pct'] },
  { label: 'Starts on', fields: ['start_date'] },
  { label: 'Ends on', fields: ['end_date'] },
  {
    label: 'Signed contract',
    fields: ['attachment_url', 'attachment_label'],
    words: ({ attachment_url }) => attachment_url,
  },
  { label: 'Commission %', fields: ['commission_percent'] },
  {
    label: 'Recipient',
    fields: [
      'commission_recipient_type',
      'commission_recipient_id',
      'commission_recipient_email',
      'commission_recipient_name',
    ],
    // `changeForm` empties id, email and name when the recipient's type changes, so these words
    // stay empty until there is a name again.
    words: ({ commission_recipient_name }) => commission_recipient_name,
  },
  { label: 'Default contract', fields: ['is_default'], words: ({ is_default }) => (is_default ? 'on' : 'off') },
];

/** Whose money the fields tell of. */
export const moneyKinds: { readonly [Field in keyof ContractFormValues]?: MoneyKind } = {
  amount: 'clientRate',
  rate: 'clientRate',
  markup_percent: 'clientRate',
  markup_amount: 'clientRate',
  budgeted_amount: 'clientRate',
  target_margin_pct: 'profit',
  commission_percent: 'profit',
};
