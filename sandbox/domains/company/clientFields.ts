import { amount, isYes, line, oneOf, orNone, text, webAddress } from '../../sentFields.ts';
import type { ClientRow } from './clientRecords.ts';

/** Reads what people write about a client. */
export const CLIENT_FIELDS = {
  representative_name: line,
  email: line,
  accounting_email: line,
  phone: line,
  url: orNone(webAddress),
  address1: line,
  address2: line,
  city: line,
  state: line,
  zip: line,
  country: line,
  tax_id: line,
  color: line,
  source: line,
  invoice_notes: text,
  status: oneOf('lead', 'new', 'active', 'nurturing', 'churn-risk', 'dormant', 'inactive', 'archived'),
  default_client_rate: (value: unknown) => amount(value) || null, // a form begins with 0, which is no price
  email_on_invoice_paid: isYes,
} satisfies { [Field in keyof ClientRow]?: (value: unknown) => ClientRow[Field] };
