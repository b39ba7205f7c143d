/*
 * Builds the account block of an invoice from a company's row, with the time zone looked up in the
 * records by the company's id.
 */
import type { InvoiceAccount } from '#core/records/invoiceReport.ts';
import type { Records } from '../../records.ts';
import type { CompanyRow } from '../company/companyRecords.ts';
import { moneyZoneOf } from '../money/moneyPeriod.ts';

/** A company as its invoices name it. */
export function accountOf(company: CompanyRow, records: Records): InvoiceAccount {
  const { id, tax_id, address1, city, state, zip, phone, logo, invoice_email, payment_method } = company;
  // An empty legal name gives way to the plain name as well, not only a missing one.
  const legal_name = company.legal_name || company.name; // a new company hasn't given it yet
  const fullname = company.representative_name;
  const place = { address1, city, state, zip, phone, timezone: moneyZoneOf(id, records) };
  return { id, legal_name, tax_id, fullname, ...place, logo, invoice_email, payment_method };
}
