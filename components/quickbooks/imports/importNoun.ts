/** What QuickBooks calls the records that come from it. */
export type ImportNoun = 'customer' | 'invoice' | 'payment' | 'expense';
