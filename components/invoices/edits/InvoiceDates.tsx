/** When the invoice was written, and for which days. */
export function InvoiceDates() {
  return null;
}
