/** What can be done with an invoice as a whole. */
export function InvoiceToolbar() {
  return null;
}
