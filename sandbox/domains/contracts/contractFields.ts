/*
 * Turns what somebody sends of a contract into typed fields and refuses what can't be right. Both
 * entry points read the fields through one table of readers and check the order of the two days. A
 * new contract must also have its price and, if it pays a commission, a recipient. A change to a
 * stored contract goes without those two checks.
 */
import { NO_ADDRESS, typedWebAddress } from '#core/lib/linkAddress.ts';
import type { Contract } from '#core/records/contract.ts';
import { priceFields } from '#core/records/contractForm.ts';
import { type Call, invalid } from '../../call.ts';
import { amount, day, isYes, line, oneOf, orNone, readFields, text, Unreadable } from '../../sentFields.ts';
import type { ContractRow } from './contractRecords.ts';

/**
 * A stored row keeps its prices in rates. A form sends a single price with its days instead, so
 * these fields take the place of that list.
 */
export type SentFields = Partial<Omit<ContractRow, 'rates'>> &
  Partial<Pick<Contract, 'rate' | 'amount' | 'start_date' | 'rate_effective_date'>>;

/**
 * Null passes through as no percentage, and 100 itself is still allowed.
 */
const percent = (value: unknown) => {
  const share = amount(value);
  if (share !== null && share > 100) throw new Unreadable('Nothing is more than 100 %.');
  return share;
};

const webPage = (value: unknown) => {
  const address = typedWebAddress(String(value));
  if (!address) throw new Unreadable(NO_ADDRESS);
  return address;
};

/**
 * The type check ties each reader to its field, so a reader of the wrong type or for an unknown
 * field does not compile. A recipient's id of digits alone becomes a number, others stay text.
 */
const READERS = {
  name: line,
  type: oneOf('hourly', 'at_cost', 'retainer', 'milestone', 'fixed_price'),
  amount,
  rate: amount,
  markup_percent: amount,
  markup_amount: amount,
  budgeted_hours: amount,
  budgeted_amount: amount,
  weekly_hours_limit: amount,
  period: orNone(oneOf('monthly', 'weekly', 'fixed')),
  start_date: day,
  end_date: day,
  rate_effective_date: day,
  is_default: isYes,
  notes: text,
  attachment_url: orNone(webPage),
  attachment_label: line,
  target_margin_pct: percent,
  commission_percent: percent,
  commission_recipient_type: orNone(oneOf('company_user', 'client', 'external')),
  commission_recipient_id: orNone((value) => (/^\d+$/.test(String(value)) ? Number(value) : String(value))),
  commission_recipient_email: line,
  commission_recipient_name: line,
} satisfies { [Field in keyof SentFields]: (value: unknown) => SentFields[Field] };

/** The terms of a new contract, which needs its price. A stored one may lack it. */
export function readNewContract(call: Pick<Call, 'sent'>): SentFields {
  const fields = readContractFields(call);
  // Which fields are needed depends on the type of the contract. A 0 counts as missing, just as
  // null does.
  const missing: readonly string[] = priceFields[fields.type!].filter((name) => !fields[name]);
  const hasRecipient =
    fields.commission_recipient_id || fields.commission_recipient_name || fields.commission_recipient_email;
  // Collects all complaints before refusing, so a form can mark its fields at once. A commission
  // needs the type of its recipient and one of id, name or email.
  const errors = {
    ...Object.fromEntries(missing.map((name) => [name, [`The ${name.replaceAll('_', ' ')} is missing.`]])),
    ...(fields.commission_percent &&
      !(fields.commission_recipient_type && hasRecipient) && {
        commission_recipient_type: ['The commission has no recipient.'],
      }),
  };
  if (Object.keys(errors).length > 0) throw invalid(errors);
  return fields;
}

/** What somebody sends of a contract. */
export function readContractFields({ sent }: Pick<Call, 'sent'>): SentFields {
  const fields = readFields(READERS, sent);
  // Days compare as text because they are written year first. A contract may start and end on the
  // same day.
  if (fields.start_date && fields.end_date && fields.end_date < fields.start_date) {
    throw invalid({ end_date: ['The contract ends before it starts.'] });
  }
  return fields;
}
