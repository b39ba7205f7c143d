import type { InvoiceAccount } from '#core/records/invoiceReport.ts';
import { contestedText } from '#ui/forms/contestedText.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** What invoices say of the company, as texts. */
export type InvoiceSettings = Readonly<Record<Exclude<keyof InvoiceAccount, 'id' | 'timezone'>, string>>;

type Field = keyof InvoiceSettings;

export const HEADER = [
  ['legal_name', 'Legal Name', 'Company Legal Name'],
  ['tax_id', 'Tax Id', 'Tax ID / EIN'],
  ['fullname', 'Full Name', 'Representative Name'],
  ['address1', 'Address', 'Street Address'],
  ['city', 'City', 'City'],
  ['state', 'State', 'State'],
  ['zip', 'Zip', 'Zip Code'],
  ['phone', 'Phone', 'Phone Number'],
] as const satisfies readonly TextField[];

export const FOOTER = [
  ['invoice_email', 'Company Email', 'billing@company.example'],
  ['payment_method', 'Payable By', 'Check, ACH, Zelle, etc.'],
] as const satisfies readonly TextField[];

type TextField = readonly [name: Field, label: string, placeholder: string];

/** The form as people see it. */
export const SETTINGS_PARTS: readonly FormPart<InvoiceSettings>[] = [
  { label: 'Logo', fields: ['logo'], words: () => '' },
  ...[...HEADER, ...FOOTER].map(([name, label]) => ({ label, fields: [name] })),
];

export const toInvoiceSettings = (account: InvoiceAccount): InvoiceSettings => ({
  logo: account.logo ?? '',
  legal_name: account.legal_name ?? '',
  tax_id: account.tax_id ?? '',
  fullname: account.fullname ?? '',
  address1: account.address1 ?? '',
  city: account.city ?? '',
  state: account.state ?? '',
  zip: account.zip ?? '',
  phone: account.phone ?? '',
  invoice_email: account.invoice_email ?? '',
  payment_method: account.payment_method ?? '',
});

/** The company with what its settings say by now. */
export function withSettings(account: InvoiceAccount, settings: InvoiceSettings): InvoiceAccount {
  const saved = Object.entries(settings).map(([name, text]) => [name, text.trim() || null] as const);
  return { ...account, ...Object.fromEntries(saved) };
}

export function contestedTexts(contested: readonly Field[], newest: InvoiceSettings): FieldErrors {
  const theirs = (name: Field) => (name === 'logo' ? 'another picture' : newest[name]);
  return Object.fromEntries(contested.map((name) => [name, contestedText(theirs(name))]));
}
